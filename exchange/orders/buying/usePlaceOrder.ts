import { type PlaceOrderRequest, placeOrderV2 } from '@quorvex/api'
import { useChallengeIntent } from '@quorvex/exchange/slip'
import { useQueryClient } from '@tanstack/react-query'
import { listSent } from '../challenges/sentChallenges'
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
    send: async (order, location) => {
      const { target, clear } = useChallengeIntent.getState()
      const answer = checkPlaced(
        await placeOrderV2({ ...order, expire_time: expiryOf(order), location }),
      )
      // Meanwhile the player may have set out for the next one.
      if (order.h2h_id && useChallengeIntent.getState().target === target) clear()
      return answer
    },
    onPlaced: (answer, { market_type, h2h_id }) => {
      writeAnswers(queryClient, [answer], market_type)
      if (h2h_id) listSent(queryClient)
    },
    meta: { changes: 'order', errorTitle: "Order didn't go through" },
  })
}
