/*
 * Answers a challenge by accepting or declining it, or withdraws one before it is answered.
 * Accepting commits a payment, so it goes through `useSendOrder` and needs an approval. The other
 * two are plain writes that narrate the order as 'gone' during the request. Each hook hands the
 * answer and the challenge's market type to `applyResponses`.
 */
import { acceptH2HV2, cancelOrderV2, declineH2HV2, type Id, type MarketType } from '@quorvex/api'
import { markOrdersCancelled, narrateOrders } from '@quorvex/exchange/books'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, useQueryClient } from '@tanstack/react-query'
import { applyResponses } from '../sending/applyResponses'
import { useSendOrder } from '../sending/useSendOrder'

type Challenge = { order_id: Id; marketType?: MarketType }

/** Toasts for places where the challenge's card doesn't show the result itself. */
type Toasts = Pick<MutationMeta, 'success' | 'errorTitle'>

export function useAcceptH2H(toasts?: Toasts) {
  const queryClient = useQueryClient()
  return useSendOrder({
    // A challenge without a market type is sent as one for real money.
    marketType: ({ marketType = 'FOR_MONEY' }: Challenge & { approval: PaymentApproval }) =>
      marketType,
    send: ({ order_id }) => acceptH2HV2(order_id),
    narrate: ({ order_id }) => narrateOrders(queryClient, [order_id]),
    onPlaced: (answer, { marketType }) => applyResponses(queryClient, [answer], marketType),
    itemOf: ({ order_id }) => order_id,
    meta: { ...toasts, changes: 'challenge' },
  })
}

export function useDeclineH2H(toasts?: Toasts) {
  const queryClient = useQueryClient()
  return useWrite({
    // An empty answer becomes an empty object, so that `applyResponses` gets an object in its list
    // either way.
    mutationFn: async ({ order_id }: Challenge) => (await declineH2HV2(order_id)) ?? {},
    shownIn: 'at your challenges',
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id], 'gone'),
    // Calls what `narrateOrders` returned in `onMutate`, after a failure as well as a success.
    // Otherwise the order would still be narrated as gone after a failed request.
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { marketType }) => applyResponses(queryClient, [answer], marketType),
    meta: { ...toasts, changes: 'challenge' },
  })
}

/** Withdraws a challenge that the opponent hasn't answered yet. */
export function useWithdrawH2H() {
  const queryClient = useQueryClient()
  return useWrite({
    mutationFn: async ({ order_id }: Challenge) => (await cancelOrderV2({ order_id })) ?? {},
    itemOf: ({ order_id }) => order_id,
    onMutate: ({ order_id }) => narrateOrders(queryClient, [order_id], 'gone'),
    onSettled: (_answer, _error, _challenge, release) => release?.(),
    onSuccess: (answer, { order_id, marketType }) => {
      // The order is marked by the id from the request, because an empty answer wouldn't say which
      // order was cancelled.
      markOrdersCancelled(queryClient, [order_id])
      applyResponses(queryClient, [answer], marketType)
    },
    meta: {
      changes: 'challenge',
      success: 'Challenge withdrawn.',
      errorTitle: "Couldn't withdraw that challenge",
    },
  })
}
