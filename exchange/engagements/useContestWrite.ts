import type { MarketType } from '@quorvex/api'
import { deductPayment, type Payment, sendPaidWrite } from '@quorvex/exchange/payments'
import { resetEmptyLists } from '@quorvex/frame/freshness'
import { BALANCES } from '@quorvex/frame/player'
import {
  NotSentError,
  type PaymentKind,
  UnknownResultError,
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
   * The payment from the player's balance, which is subtracted optimistically. It needs the money gate's
   * approval. Without this function, the stake comes from the money that the player paid to join.
   */
  fromBalance?: (request: Request) => Payment | 'nothing'
  /** For a stake from the money paid to join: whether that is real money, which requires a location check. */
  marketType?: MarketType
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paymentKind?: PaymentKind
  /** "each": every press pays. By default, presses are ignored until the last one has its response. */
  paymentMode?: 'each'
}

type ContestWrite<Request, Result> = {
  send: (request: Request) => Promise<Result>
  /** Required, so that no new write forgets what it costs. */
  costs: 'nothing' | Cost<Request>
  /** Applies the response to the cached data, before the refetch. */
  applyResponse?: (queryClient: QueryClient, result: Result, request: Request) => void
  meta?: MutationMeta
  /** The following options are the same as for `useWrite`. */
  mutationKey?: MutationKey
  whereToCheck?: string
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
export function useContestWrite<Request, Result>(write: ContestWrite<Request, Result>) {
  const {
    send,
    costs,
    applyResponse,
    meta,
    whereToCheck = 'at the contest',
    mutationKey,
    itemOf,
  } = write
  const cost = costs === 'nothing' ? undefined : costs
  const queryClient = useQueryClient()

  const contestWrite = useWrite({
    mutationFn: async (request: Request, sender) => {
      const payment = cost?.fromBalance?.(request) ?? 'nothing'
      const isPaid = payment !== 'nothing'
      const options = {
        marketType: isPaid ? BALANCES[payment.paidFrom].marketType : cost?.marketType,
        paymentKind: cost?.paymentKind,
        whereToCheck,
      }
      let rollBack: (() => void) | undefined
      // Subtract the amount only here, right before sending. Until then, the player may be asked whether
      // to pay again, and may decline.
      const subtractAndSend = async () => {
        if (isPaid) rollBack = await deductPayment(queryClient, payment)
        return send(request)
      }
      try {
        return await sendPaidWrite(sender, options, subtractAndSend)
      } catch (failure) {
        // Without a response, the payment may have gone through. The balance is refetched and shows whether
        // it did.
        if (!(failure instanceof UnknownResultError)) rollBack?.()
        throw failure
      }
    },
    onSuccess: (result, request) => {
      applyResponse?.(queryClient, result, request)
      // This may be the player's first contest. If the list of their contests is cached as empty, reset it,
      // so that the page doesn't claim that there are none.
      resetEmptyLists(queryClient, engagementKeys.own)
    },
    paymentMode: cost && (cost.paymentMode ?? 'once'),
    mutationKey,
    itemOf,
    meta: { ...meta, changes: 'contest' },
  })
  return {
    ...contestWrite,
    error: contestWrite.error instanceof NotSentError ? null : contestWrite.error,
  }
}
