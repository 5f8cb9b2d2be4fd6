import { type PlaceOrderRequest, placeOrderV2 } from '@quorvex/api'
import { useChallengeIntent } from '@quorvex/exchange/slip'
import { useQueryClient } from '@tanstack/react-query'
import { expiryOf } from '../expiry/expiry'
import { checkPlaced } from '../sending/checkPlaced'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../sending/writeAnswers'

/** Buys: on the market, at a limit, or as a challenge to one player. */
export function usePlaceOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    marketType: ({ market_type }: PlaceOrderRequest) => market_type,
    pays: ({ h2h_id }) => (h2h_id ? 'challenge' : 'buy'),
    send: async (order, location) =>
      checkPlaced(await placeOrderV2({ ...order, expire_time: expiryOf(order), location })),
    onPlaced: (answer, { market_type, h2h_id }) => {
      writeAnswers(queryClient, [answer], market_type)
      if (h2h_id) useChallengeIntent.getState().clear()
    },
    meta: { changes: 'order', errorTitle: "Order didn't go through" },
  })
}
