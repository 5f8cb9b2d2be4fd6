import { type PlaceOrderRequest, placeOrderV2 } from '@quorvex/api'
import { useQueryClient } from '@tanstack/react-query'
import { useChallengeIntent } from '../challenges/useChallengeIntent'
import { expiryOf } from '../expiry/expiry'
import { checkPlaced } from '../sending/checkPlaced'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../sending/writeAnswers'
import { BUY } from './buy'

/** Buys: on the market, at a limit, or as a challenge to one player. */
export function usePlaceOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: BUY,
    marketType: ({ market_type }: PlaceOrderRequest) => market_type,
    send: async (order, location) =>
      checkPlaced(await placeOrderV2({ ...order, expire_time: expiryOf(order), location })),
    trailOf: ({ order_context_hash: hash, market_type: unit, amount, h2h_id: opponentId }) => ({
      hash,
      unit,
      amount,
      opponentId,
    }),
    onPlaced: (answer, { market_type, h2h_id }) => {
      writeAnswers(queryClient, [answer], market_type)
      if (h2h_id) useChallengeIntent.getState().clear()
    },
    meta: { changes: 'order', errorTitle: "Order didn't go through" },
  })
}
