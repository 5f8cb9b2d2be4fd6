import { type PlaceOrderRequest, placeOrderV2 } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useChallengeIntent } from '@quorvex/exchange/slip'
import { BALANCES } from '@quorvex/frame/player'
import { useQueryClient } from '@tanstack/react-query'
import { addSentChallenges } from '../challenges/sentChallenges'
import { expiryOf } from '../expiry/expiry'
import { applyResponses } from '../sending/applyResponses'
import { assertPlaced } from '../sending/assertPlaced'
import { useSendOrder } from '../sending/useSendOrder'

/** An order to buy. The balance that pays decides whether it is for real money or practice. */
export type Buy = Omit<PlaceOrderRequest, 'market_type' | 'promo' | 'location'> & {
  approval: PaymentApproval
}

/** Places an order to buy: a market order, a limit order or a head-to-head challenge. */
export function usePlaceOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ approval }: Buy) => BALANCES[approval.paidFrom].marketType,
    paymentKind: ({ h2h_id }) => (h2h_id ? 'challenge' : 'buy'),
    send: async ({ approval, ...order }, location) => {
      const { marketType: market_type, isPromo: promo } = BALANCES[approval.paidFrom]
      const { target, clear } = useChallengeIntent.getState()
      const result = assertPlaced(
        await placeOrderV2({
          ...order,
          market_type,
          promo,
          expire_time: expiryOf(order),
          location,
        }),
      )
      // The player may have chosen another opponent meanwhile.
      if (order.h2h_id && useChallengeIntent.getState().target === target) clear()
      return result
    },
    onPlaced: (answer, { approval, h2h_id }) => {
      applyResponses(queryClient, [answer], BALANCES[approval.paidFrom].marketType)
      if (h2h_id) addSentChallenges(queryClient)
    },
    meta: { changes: 'order', errorTitle: "Order didn't go through" },
  })
}
