import {
  type OrderPlacementResult,
  type PlaceOrderRequest,
  placeOrderV2,
  type SellOrderRequest,
  sellOrderV2,
} from '@quorvex/api'
import { narrateOutcome } from '@quorvex/exchange/books'
import { daysFrom, hasPassed } from '@quorvex/frame/dates'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useQueryClient } from '@tanstack/react-query'
import { setOutFor } from '../challenges/useChallengeIntent'
import { BUY } from '../sending/buys'
import { SALE, saleTrail } from '../sending/sales'
import { useSendOrder } from '../sending/useSendOrder'
import { writeAnswers } from '../writeAnswers'

const DEFAULT_EXPIRY_DAYS = 30

const TOO_LATE = 'Its time had run out before it could be sent. Nothing was spent.'

/**
 * Buys: on the market, at a limit, or as a challenge to one player. Several orders may be on their way:
 * `title` names the bet when one of them fails.
 */
export function usePlaceOrder(title?: string) {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: BUY,
    marketType: ({ market_type }: PlaceOrderRequest) => market_type,
    send: async (order, location) =>
      checkPlaced(await placeOrderV2({ ...order, expire_time: endOf(order), location })),
    trailOf: ({ order_context_hash: hash, market_type: unit, price, amount, h2h_id }) => ({
      hash,
      unit,
      price,
      amount,
      opponentId: h2h_id,
      setOutAt: setOutFor(h2h_id),
    }),
    narrate: narrated,
    onPlaced: (answer, { market_type }) => writeAnswers(queryClient, [answer], market_type),
    meta: {
      changes: 'order',
      errorTitle: about("Order didn't go through", title),
    },
    isShownWaiting: true,
  })
}

/** Sells a held position, or a part of it. */
export function useSellOrder(title?: string) {
  const queryClient = useQueryClient()
  return useSendOrder({
    kind: SALE,
    marketType: ({ market_type = 'FOR_MONEY' }: SellOrderRequest) => market_type,
    send: async (sale, location) =>
      checkPlaced(await sellOrderV2({ ...sale, expire_time: endOf(sale), location })),
    trailOf: (
      { order_context_hash: hash, market_type: unit = 'FOR_MONEY', price, amount },
      books,
    ) => ({
      hash,
      unit,
      price,
      ...saleTrail(books?.[unit][hash], amount),
    }),
    narrate: narrated,
    onPlaced: (answer, { market_type }) => writeAnswers(queryClient, [answer], market_type),
    meta: { changes: 'order', errorTitle: about("Sale didn't go through", title) },
    isShownWaiting: true,
  })
}

function about(words: string, title: string | undefined): string {
  return title ? `${words} · ${title}` : words
}

/** What the books later tell of the outcome takes the place of a failure. */
function narrated(order: PlaceOrderRequest | SellOrderRequest) {
  return narrateOutcome(order.order_context_hash)
}

function endOf({ expire_time }: PlaceOrderRequest | SellOrderRequest): string {
  const now = serviceTime()
  // While the location was checked, the contest may have started.
  if (hasPassed(expire_time, now)) throw new Error(TOO_LATE)
  return expire_time ?? daysFrom(now, DEFAULT_EXPIRY_DAYS).toISOString()
}

function checkPlaced(result: OrderPlacementResult): OrderPlacementResult {
  // A refused order arrives as a successful answer.
  if (result.placement_status !== 'failed') return result
  throw new Error(result.error ?? result.message ?? 'Order was not placed')
}
