import type { OrderContextHash } from '@quorvex/api'
import { roundToCents } from '@quorvex/exchange/money'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import type { FlowMode } from './stages'

/** The values of an order when it was sent. The prices on the ticket may change afterwards. */
export type SentOrder = {
  at: number
  hash: OrderContextHash
  mode: FlowMode
  /** The stake of a buy, or the expected proceeds of a sale, in dollars. */
  amount: number
  priceCents: number
  /**
   * The maximum price per contract, for a buy that may pay more than `priceCents`. It also applies to the
   * part that rests on the book.
   */
  ceiling?: number
  /** The expected average price per contract. Better than `priceCents` if the order matches better offers. */
  averagePrice: number
  /** For a sale: the average cost of a contract. */
  basis?: number
  opponentId?: string
}

/**
 * Returns the total amount of an order and its average price, including the part that still rests on the
 * book. Until something has filled or rests, these are the estimates from the ticket.
 */
export function orderTotal(
  { mode, amount, averagePrice, priceCents }: SentOrder,
  { filledAmount, filledPriceCents, restingAmount }: OrderOutcome,
): { amount: number; price: number } {
  const orderPrice = priceCents / 100
  const filledPrice = filledPriceCents ? filledPriceCents / 100 : averagePrice
  const rest = mode === 'sell' ? restingAmount * orderPrice : restingAmount
  const total = filledAmount + rest
  if (mode === 'challenge' || total <= 0) return { amount, price: averagePrice }
  return {
    amount: total,
    price: roundToCents(total / (filledAmount / filledPrice + rest / orderPrice)),
  }
}
