/*
 * Buying and selling share one route: each hook hands `useSendOrder` its market type, its request,
 * the values for a trail and a step for the accepted answer. Both requests get an expiry on the
 * way out, and both answers pass through `checkPlaced`, so a refusal rejects `send` instead of
 * counting as a placed order. Accepted answers go to `writeAnswers` with the market type of the
 * request.
 */
import {
  type OrderPlacementResult,
  type PlaceOrderRequest,
  placeOrderV2,
  type SellOrderRequest,
  sellOrderV2,
} from '@quorvex/api'
import { daysFrom } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useQueryClient } from '@tanstack/react-query'
import { useChallengeIntent } from '../challenges/useChallengeIntent'
import { BUY } from '../sending/buys'
import { SALE } from '../sending/sales'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../writeAnswers'

const DEFAULT_EXPIRY_DAYS = 30

/** Buys: on the market, at a limit, or as a challenge to one player. */
export function usePlaceOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: BUY,
    marketType: ({ market_type }: PlaceOrderRequest) => market_type,
    // `expire_time` and `location` follow the spread, so they replace whatever the order itself
    // holds under those names.
    send: async (order, location) =>
      checkPlaced(await placeOrderV2({ ...order, expire_time: endOf(order), location })),
    trailOf: ({ order_context_hash: hash, market_type: unit, amount, h2h_id: opponentId }) => ({
      hash,
      unit,
      amount,
      opponentId,
    }),
    onPlaced: (answer, { market_type, h2h_id }) => {
      writeAnswers(queryClient, [answer], market_type)
      // Only an order that names an opponent clears the challenge intent; an ordinary buy leaves
      // it as it is.
      if (h2h_id) useChallengeIntent.getState().clear()
    },
    meta: { changes: 'order', errorTitle: "Order didn't go through" },
  })
}

/** Sells a held position, or a part of it. */
export function useSellOrder() {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: SALE,
    // A sale may omit its market type and then counts as real money. `trailOf` reads the same raw
    // request, so it has to repeat this default.
    marketType: ({ market_type = 'FOR_MONEY' }: SellOrderRequest) => market_type,
    send: async (sale, location) =>
      checkPlaced(await sellOrderV2({ ...sale, expire_time: endOf(sale), location })),
    trailOf: ({ order_context_hash: hash, market_type: unit = 'FOR_MONEY', amount }) => ({
      hash,
      unit,
      amount,
    }),
    onPlaced: (answer, { market_type }) => writeAnswers(queryClient, [answer], market_type),
    meta: { changes: 'order', errorTitle: "Sale didn't go through" },
  })
}

/**
 * Keeps the caller's expiry; null or undefined becomes 30 days counted from `serviceTime()`, as an
 * ISO string.
 */
function endOf({ expire_time }: PlaceOrderRequest | SellOrderRequest): string {
  return expire_time ?? daysFrom(serviceTime(), DEFAULT_EXPIRY_DAYS).toISOString()
}

/**
 * Throws on 'failed' alone and passes every other status through. The error text is the first of
 * `error`, `message` and the fixed sentence that isn't null or undefined.
 */
function checkPlaced(result: OrderPlacementResult): OrderPlacementResult {
  // A refused order arrives as a successful answer.
  if (result.placement_status !== 'failed') return result
  throw new Error(result.error ?? result.message ?? 'Order was not placed')
}
