import {
  type MarketType,
  type OrderPlacementResult,
  type PlaceOrderRequest,
  placeOrderV2,
  type SellOrderRequest,
  sellOrderV2,
} from '@quorvex/api'
import { PORTFOLIO_KEY } from '@quorvex/features/portfolio/books'
import { walletKeys } from '@quorvex/frame/player'
import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query'
import { inTime } from '../inTime'
import { lawfulPosition, requiresGeoCheck } from '../location/lawfulPosition'
import { bringIn } from './bringIn'
import { daysFrom } from './expiry'
import { useChallengeIntent } from './useChallengeIntent'

const DEFAULT_EXPIRY_DAYS = 30
const LONGEST_READ_MS = 5_000

/** Buys: on the market, at a limit, or as a challenge to one player. */
export function usePlaceOrder() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: async (order: PlaceOrderRequest) =>
      submit(queryClient, placeOrderV2, order, order.market_type),
    onSuccess: (result, { market_type, h2h_id }) => {
      bringIn(queryClient, [result], market_type)
      if (h2h_id) useChallengeIntent.getState().clear()
    },
    meta: { errorTitle: "Order didn't go through", subject: outcomeOf },
  })
}

/** Sells a held position, or a part of it. */
export function useSellOrder() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (sale: SellOrderRequest) =>
      submit(queryClient, sellOrderV2, sale, sale.market_type ?? 'FOR_MONEY'),
    onSuccess: (result, { market_type }) => bringIn(queryClient, [result], market_type),
    meta: { errorTitle: "Sale didn't go through", subject: outcomeOf },
  })
}

/** What the books later tell of the outcome takes the place of a failure. */
function outcomeOf({ order_context_hash }: PlaceOrderRequest | SellOrderRequest): string {
  return order_context_hash
}

async function submit<Order extends PlaceOrderRequest | SellOrderRequest>(
  queryClient: QueryClient,
  send: (order: Order) => Promise<OrderPlacementResult>,
  order: Order,
  marketType: MarketType,
): Promise<OrderPlacementResult> {
  const location = requiresGeoCheck(marketType) ? await lawfulPosition() : undefined
  const expire_time = order.expire_time ?? daysFrom(new Date(), DEFAULT_EXPIRY_DAYS).toISOString()
  const result = await send({ ...order, expire_time, location }).catch(async failure => {
    await readMoneyAnew(queryClient)
    throw failure
  })
  assertPlaced(result)
  return result
}

/**
 * An order may stand though its answer got lost. Before the player tries again, the books and the
 * balance show it.
 */
export async function readMoneyAnew(queryClient: QueryClient) {
  const reads = [PORTFOLIO_KEY, walletKeys.balance].map(queryKey =>
    queryClient.invalidateQueries({ queryKey }),
  )
  // Without an answer there is nothing to add: the order's own failure is told next.
  await inTime(Promise.all(reads), LONGEST_READ_MS, 'No answer').catch(() => undefined)
}

function assertPlaced({ placement_status, error, message }: OrderPlacementResult) {
  // A refused order arrives as a successful answer.
  if (placement_status === 'failed') throw new Error(error ?? message ?? 'Order was not placed')
}
