/*
 * Sends a sale through the shared order flow and writes the answer into the cached portfolio. A
 * refusal is turned into an error on the way, so it doesn't reach `onPlaced`.
 */
import { type SellOrderRequest, sellOrderV2 } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useQueryClient } from '@tanstack/react-query'
import { expiryOf } from '../expiry/expiry'
import { applyResponses } from '../sending/applyResponses'
import { assertPlaced } from '../sending/assertPlaced'
import { useSendOrder } from '../sending/useSendOrder'

export type Sale = SellOrderRequest & { approval: PaymentApproval }

/** Sells a held position, or a part of it. */
export function useSellOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ market_type = 'FOR_MONEY' }: Sale) => market_type,
    paymentKind: () => 'sale',
    // The approval is taken out so that it isn't sent with the order. `expire_time` follows the
    // spread, so the computed expiry replaces one that the sale may contain.
    send: async ({ approval: _approval, ...sale }, location) =>
      assertPlaced(await sellOrderV2({ ...sale, expire_time: expiryOf(sale), location })),
    onPlaced: (answer, { market_type }) => applyResponses(queryClient, [answer], market_type),
    meta: { changes: 'order', errorTitle: "Sale didn't go through" },
  })
}
