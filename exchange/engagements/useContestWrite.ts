import { type Payment, payFrom } from '@quorvex/exchange/payments'
import { markChanged } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import { KeptBack, sendOnce, sendOrFind, UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import type { Deed } from './deed'

type DeedOf<Request, Answer, Trail> = {
  kind: Deed<Trail, Answer>
  trailOf: (request: Request) => Trail
}

type ContestWrite<Request, Answer, Trail> = {
  send: (request: Request) => Promise<Answer>
  /** Looks for what was done, when its answer is lost. Without it, the page tells how it stands. */
  find?: (request: Request) => Promise<Answer | undefined>
  /** For what counts each time it is done: how the contest's records show it. */
  deed?: DeedOf<Request, Answer, Trail>
  /** What the write costs: it leaves the balance shown at once. */
  payment?: (request: Request) => Payment
  /** Brings the answer into what is shown, ahead of the next read. */
  bringIn?: (queryClient: QueryClient, answer: Answer, request: Request) => void
  meta?: MutationMeta
  /** As for every write. */
  itemOf?: (request: Request) => unknown
}

/**
 * A write about a contest. It stays pending until the contest on the screen has been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer, Trail = never>(
  write: ContestWrite<Request, Answer, Trail>,
) {
  const { send, find, deed, payment, bringIn, meta, itemOf } = write
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  const [heard, setHeard] = useState<{ request: Request }>()

  const payOrFind = (request: Request, pay: () => Promise<Answer>) =>
    sendOrFind(pay, async () => {
      const found = await find?.(request)
      if (found !== undefined) return found
      // The page tells how it stands.
      await markChanged(queryClient, 'contest')
      throw new UnheardAnswer()
    })
  const payOnce = (
    { kind, trailOf }: DeedOf<Request, Answer, Trail>,
    request: Request,
    pay: () => Promise<Answer>,
  ) => {
    const trail = trailOf(request)
    return sendOnce({ kind, trail, playerId, known: kind.known(queryClient, trail), send: pay })
  }

  const contestWrite = useWrite({
    mutationFn: async (request: Request) => {
      let giveBack: (() => void) | undefined
      // Not sooner: the player may be asked first whether it is to leave at all.
      const pay = async () => {
        giveBack = payment && (await payFrom(queryClient, payment(request)))
        return send(request)
      }
      try {
        return await (deed ? payOnce(deed, request, pay) : payOrFind(request, pay))
      } catch (failure) {
        // After an unheard answer the balance has been read anew, and tells whether it was paid.
        if (!(failure instanceof UnheardAnswer)) giveBack?.()
        throw failure
      }
    },
    onSuccess: (answer, request) => {
      setHeard({ request })
      bringIn?.(queryClient, answer, request)
    },
    itemOf,
    meta: { ...meta, changes: 'contest' },
  })
  return {
    ...contestWrite,
    error: contestWrite.error instanceof KeptBack ? null : contestWrite.error,
    /** The latest one is answered. While it is pending still, what it changed is being read. */
    isHeard: heard !== undefined && heard.request === contestWrite.variables,
  }
}
