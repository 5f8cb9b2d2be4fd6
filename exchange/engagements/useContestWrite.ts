import { walletKeys } from '@quorvex/frame/player'
import { UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import {
  type MutationKey,
  type MutationMeta,
  type Query,
  type QueryClient,
  useQueryClient,
} from '@tanstack/react-query'
import { useState } from 'react'
import { type Payment, payFrom } from './payments'
import { engagementKeys } from './queries'

type ContestWrite<Request, Answer> = {
  send: (request: Request) => Promise<Answer>
  /** What the write costs: it leaves the balance shown at once. */
  payment?: (request: Request) => Payment
  /** Brings the answer into what is shown, ahead of the next read. */
  bringIn?: (queryClient: QueryClient, answer: Answer, request: Request) => void
  meta?: MutationMeta
  /** As for every write. */
  itemOf?: (request: Request) => unknown
  repeats?: boolean
  /** Names the write for those who show that it is under way. */
  key?: MutationKey
  /** What an answer that was lost means to the player, where that is known. */
  unheard?: string
}

/** What tells whether a write can be sent again. Lists and standings follow when they can. */
const TELLING = ['detail', 'picks', 'privacy']

/**
 * Reads all that is shown of contests anew, and waits for what a second tap would be about: a list
 * that hangs holds up no button.
 */
async function readContests(queryClient: QueryClient) {
  const isTelling = ({ queryKey }: Query) => TELLING.includes(String(queryKey[1]))
  const read = (predicate: (query: Query) => boolean) =>
    queryClient.invalidateQueries({ queryKey: engagementKeys.all, predicate })
  void read(query => !isTelling(query))
  await read(isTelling)
}

/**
 * A write about a contest. It stays pending until the contest on the screen has been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer>(write: ContestWrite<Request, Answer>) {
  const { send, payment, bringIn, meta, key, unheard, itemOf, repeats } = write
  const queryClient = useQueryClient()
  const [heard, setHeard] = useState<{ request: Request }>()
  const readBalance = () => queryClient.invalidateQueries({ queryKey: walletKeys.balance })
  const contestWrite = useWrite({
    mutationKey: key,
    mutationFn: send,
    readAnew: () => Promise.all([readContests(queryClient), readBalance()]),
    unheard,
    onMutate: request => {
      if (!payment) return undefined
      return payFrom(queryClient, payment(request))
    },
    onError: (error, _request, giveBack) => {
      // After an unheard answer everything has been read anew, and tells whether it was paid.
      if (error instanceof UnheardAnswer) return
      giveBack?.()
      // A refusal mostly means that the contest has moved on since it was read.
      void readContests(queryClient)
    },
    onSuccess: (answer, request) => {
      setHeard({ request })
      bringIn?.(queryClient, answer, request)
      return readContests(queryClient)
    },
    itemOf,
    repeats,
    meta,
  })
  return {
    ...contestWrite,
    /** The latest one is answered. While it is pending still, what it changed is being read. */
    isHeard: heard !== undefined && heard.request === contestWrite.variables,
  }
}
