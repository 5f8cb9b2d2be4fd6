import { markChanged } from '@quorvex/frame/freshness'
import { UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import {
  type MutationKey,
  type MutationMeta,
  type QueryClient,
  useQueryClient,
} from '@tanstack/react-query'
import { useState } from 'react'
import { type Payment, payFrom } from './payments'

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

/**
 * A write about a contest. It stays pending until the contest on the screen has been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer>(write: ContestWrite<Request, Answer>) {
  const { send, payment, bringIn, meta, key, unheard, itemOf, repeats } = write
  const queryClient = useQueryClient()
  const [heard, setHeard] = useState<{ request: Request }>()
  const contestWrite = useWrite({
    mutationKey: key,
    mutationFn: send,
    readAnew: () => markChanged(queryClient, 'contest'),
    unheard,
    onMutate: request => {
      if (!payment) return undefined
      return payFrom(queryClient, payment(request))
    },
    onError: (error, _request, giveBack) => {
      // After an unheard answer everything has been read anew, and tells whether it was paid.
      if (error instanceof UnheardAnswer) return
      giveBack?.()
    },
    onSuccess: (answer, request) => {
      setHeard({ request })
      bringIn?.(queryClient, answer, request)
    },
    itemOf,
    repeats,
    meta: { ...meta, changes: 'contest' },
  })
  return {
    ...contestWrite,
    /** The latest one is answered. While it is pending still, what it changed is being read. */
    isHeard: heard !== undefined && heard.request === contestWrite.variables,
  }
}
