import type { MarketType } from '@quorvex/api'
import { type Payment, payFrom, spend } from '@quorvex/exchange/payments'
import { forgetNone } from '@quorvex/frame/freshness'
import { BALANCES } from '@quorvex/frame/player'
import {
  KeptBack,
  type PaymentKind,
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

type Cost<Request> = {
  /**
   * The payment from the player's balance, which is subtracted optimistically. It needs the money gate's pass. Without
   * it, the stake comes from the money that the player paid to join.
   */
  fromBalance?: (request: Request) => Payment | 'nothing'
  /** For a stake from the money paid to join: whether that is real money, which requires a location check. */
  marketType?: MarketType
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paysAgain?: PaymentKind
  /** "each": every press pays. By default, presses are ignored until the last one has its response. */
  pays?: 'each'
}

type ContestWrite<Request, Answer> = {
  send: (request: Request) => Promise<Answer>
  /** Required, so that no new write forgets what it costs. */
  costs: 'nothing' | Cost<Request>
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
  const { send, costs, bringIn, meta, shownIn = 'at the contest', mutationKey, itemOf } = write
  const cost = costs === 'nothing' ? undefined : costs
  const queryClient = useQueryClient()

  const contestWrite = useWrite({
    mutationFn: async (request: Request, sender) => {
      const payment = cost?.fromBalance?.(request) ?? 'nothing'
      const isPaid = payment !== 'nothing'
      const spending = {
        marketType: isPaid ? BALANCES[payment.paidFrom].marketType : cost?.marketType,
        paysAgain: cost?.paysAgain,
        shownIn,
      }
      let giveBack: (() => void) | undefined
      // Not sooner: the player may be asked first whether it is to leave at all.
      const pay = async () => {
        if (isPaid) giveBack = await payFrom(queryClient, payment)
        return send(request)
      }
      try {
        return await spend(sender, spending, pay)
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
    pays: cost && (cost.pays ?? 'once'),
    mutationKey,
    itemOf,
    meta: { ...meta, changes: 'contest' },
  })
  return {
    ...contestWrite,
    error: contestWrite.error instanceof KeptBack ? null : contestWrite.error,
  }
}
