import type { OrderContextHash } from '@quorvex/api'
import { toCents } from '@quorvex/exchange/money'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import type { FlowMode } from './stages'

/** An order as it was when it went out: the ticket's own figures may move on. */
export type SentOrder = {
  at: number
  hash: OrderContextHash
  mode: FlowMode
  /** Dollars of a buy, or the cash that a sale is expected to bring. */
  amount: number
  priceCents: number
  /** What a contract of a buy may cost at the most, where that is more: also once a part of it waits. */
  ceiling?: number
  /** What a contract costs or brings on average, where the order meets better offers than it asks for. */
  averagePrice: number
  /** What a contract of a sale has cost on average. */
  basis?: number
  opponentId?: string
}

/** What an order comes to, with what of it still waits: as its ticket had it, until more is known. */
export function wholeOrder(
  { mode, amount, averagePrice, priceCents }: SentOrder,
  { filledAmount, filledPriceCents, restingAmount }: OrderOutcome,
): { amount: number; price: number } {
  const asked = priceCents / 100
  const filledPrice = filledPriceCents ? filledPriceCents / 100 : averagePrice
  const rest = mode === 'sell' ? restingAmount * asked : restingAmount
  const total = filledAmount + rest
  if (mode === 'challenge' || total <= 0) return { amount, price: averagePrice }
  return { amount: total, price: toCents(total / (filledAmount / filledPrice + rest / asked)) }
}
