import { type Payment, payFrom } from '@quorvex/exchange/payments'
import { forgetNone } from '@quorvex/frame/freshness'
import { useApi } from '@quorvex/frame/session'
import {
  hear,
  KeptBack,
  type PaymentKind,
  sendPayment,
  UnheardAnswer,
  useWrite,
  useWriteKey,
} from '@quorvex/frame/writes'
import {
  type MutationKey,
  type MutationMeta,
  type QueryClient,
  useQueryClient,
} from '@tanstack/react-query'
import { engagementKeys } from './queries'

type ContestWrite<Request, Answer> = {
  send: (request: Request) => Promise<Answer>
  /** For what pays again each time it is sent. */
  pays?: (request: Request) => PaymentKind | undefined
  /** Every press pays, also while an earlier one has no answer. */
  paysEach?: boolean
  /**
   * What leaves the player's balance, and the balance shown at once. Every write says so, because a payment needs the
   * gate's pass. A stake from what joining has paid in costs no money again, nor does practice.
   */
  costs: 'nothing' | ((request: Request) => Payment | 'nothing')
  /** Brings the answer into what is shown, ahead of the next read. */
  bringIn?: (queryClient: QueryClient, answer: Answer, request: Request) => void
  meta?: MutationMeta
  /** These as for every write. */
  mutationKey?: MutationKey
  shownIn?: string
  itemOf?: (request: Request) => unknown
}

/** Names what is done in a contest: whoever opens its page again finds it under way. */
export function useContestKey(key: string, ...what: string[]): MutationKey {
  return useWriteKey([...engagementKeys.detail(key), ...what])
}

/**
 * A write about a contest. It stays pending until the contest on the screen has been read anew, so
 * nobody taps again on what their last tap has changed.
 */
export function useContestWrite<Request, Answer>(write: ContestWrite<Request, Answer>) {
  const { send, pays, paysEach, costs, bringIn, meta, shownIn = 'at the contest' } = write
  const { mutationKey, itemOf } = write
  const queryClient = useQueryClient()
  const { playerId } = useApi()

  const contestWrite = useWrite({
    mutationFn: async (request: Request) => {
      let giveBack: (() => void) | undefined
      // Not sooner: the player may be asked first whether it is to leave at all.
      const pay = async () => {
        const payment = costs === 'nothing' ? 'nothing' : costs(request)
        if (payment !== 'nothing') giveBack = await payFrom(queryClient, payment)
        return send(request)
      }
      try {
        const kind = pays?.(request)
        return await (kind ? sendPayment(kind, playerId, pay) : hear(pay, shownIn))
      } catch (failure) {
        // After an unheard answer the balance has been read anew, and tells whether it was paid.
        if (!(failure instanceof UnheardAnswer)) giveBack?.()
        throw failure
      }
    },
    onSuccess: (answer, request) => {
      bringIn?.(queryClient, answer, request)
      // Also who only plays may have their first contest by now.
      forgetNone(queryClient, engagementKeys.own)
    },
    pays: paysEach ? 'each' : pays || costs !== 'nothing' ? 'once' : undefined,
    mutationKey,
    itemOf,
    meta: { ...meta, changes: 'contest' },
  })
  return {
    ...contestWrite,
    error: contestWrite.error instanceof KeptBack ? null : contestWrite.error,
  }
}
