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
  /** Applies the response to the cached data, before the refetch. */
  bringIn?: (queryClient: QueryClient, answer: Answer, request: Request) => void
  meta?: MutationMeta
  /** The following options are the same as for `useWrite`. */
  mutationKey?: MutationKey
  shownIn?: string
  itemOf?: (request: Request) => unknown
}

/**
 * Returns a mutation key for one kind of change in a contest. With it, the change still shows as pending when
 * the player leaves the page and comes back.
 */
export function useContestKey(key: string, ...what: string[]): MutationKey {
  return useWriteKey([...engagementKeys.detail(key), ...what])
}

/**
 * Sends a change that the player makes in a contest. It stays pending until the contest has been refetched,
 * so that the player can't press something that the change has made outdated.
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
      // Subtract the amount only now. The player may have been asked whether to pay again, and could have
      // declined.
      const pay = async () => {
        if (isPaid) giveBack = await payFrom(queryClient, payment)
        return send(request)
      }
      try {
        return await spend(sender, spending, pay)
      } catch (failure) {
        // Without a response, the payment may have gone through. The balance is refetched and shows whether
        // it did.
        if (!(failure instanceof UnheardAnswer)) giveBack?.()
        throw failure
      }
    },
    onSuccess: (answer, request) => {
      bringIn?.(queryClient, answer, request)
      // If the list of the player's contests is cached as empty, it is outdated now.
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
