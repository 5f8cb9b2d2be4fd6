import { type OrderOutcome, profitOf } from '@quorvex/exchange/orders'
import { formatMoney } from '@quorvex/ui'
import type { FlowMode, StatusText } from './stages'

type Prices = {
  /** The formatted average fill price. Undefined until something has filled. */
  fill?: string
  /** The formatted price of the order, with the maximum that a market order may pay. */
  price: string
  /** For a sale: the average cost of a contract. */
  basis?: number
}

/** Smaller profits are rounding errors. */
const MIN_PROFIT = 0.005

/** Smaller losses may come from rounding: each bid that fills a part of a sale can round by a cent. */
const MIN_LOSS = 0.05

const FAILED: Record<FlowMode, string> = {
  buy: 'Order not placed',
  sell: 'Sale not placed',
  challenge: 'Challenge not sent',
}

export function describeFailure(mode: FlowMode, detail: string, isCertain: boolean): StatusText {
  return { headline: isCertain ? FAILED[mode] : 'It may have gone through', detail }
}

/** Describes the outcome of an order to the player. */
export function describeOutcome(mode: FlowMode, outcome: OrderOutcome, prices: Prices): StatusText {
  if (mode === 'challenge') return PLACED_TEXTS.challenge
  return mode === 'sell' ? describeSale(outcome, prices) : describeBuy(outcome, prices)
}

const UPDATES_FOLLOW = 'We’ll let you know as soon as anything changes.'

/** Shown when the service has accepted the order, but its outcome isn't known. */
export const PLACED_TEXTS: Record<FlowMode, StatusText> = {
  buy: { headline: 'Order placed', detail: UPDATES_FOLLOW },
  sell: { headline: 'Sale placed', detail: UPDATES_FOLLOW },
  challenge: {
    headline: 'Challenge sent',
    detail:
      'It is waiting for them to accept. Nobody else can take it, and it expires if they don’t.',
  },
}

function describeBuy({ kind, ending }: OrderOutcome, { fill, price }: Prices): StatusText {
  switch (kind) {
    case 'filled':
      return { headline: withPrice('Filled', fill), detail: 'It’s in your portfolio.' }
    case 'partial':
      return {
        headline: withPrice('Partly filled', fill),
        detail: ending
          ? `The rest ${ENDING_WORDS[ending]}. What it held is back in your balance.`
          : `The rest is on the book at ${price}, waiting for someone to take it.`,
      }
    case 'unfilled':
      return {
        headline: `Unfilled — your order ${ENDING_WORDS[ending ?? 'cancelled']}`,
        detail: 'Nothing was spent. What it held is back in your balance.',
      }
    case 'resting':
      return {
        headline: `Unfilled — working at ${price}`,
        detail: 'Nobody has taken it yet. It stays on the book until they do, or it expires.',
      }
    default:
      return PLACED_TEXTS.buy
  }
}

function describeSale(outcome: OrderOutcome, { fill, price, basis = 0 }: Prices): StatusText {
  const { kind, ending, filledAmount, contractsSold = 0, fills = [] } = outcome
  const gains = fills
    .map(({ amount = 0, contracts = 0 }) => profitOf(amount, contracts, basis))
    .filter(gain => gain > MIN_PROFIT)
  const hasProfitLater = gains.length > 0
  const paidBack = gains.reduce((rest, gain) => rest - gain, filledAmount)
  // Some contracts may have sold below cost. Then the player gets back less than they paid.
  const isFullCostBack = contractsSold * basis - paidBack < MIN_LOSS
  const rest = ending
    ? `The rest of the offer ${ENDING_WORDS[ending]}.`
    : `The rest is still offered at ${price}.`
  switch (kind) {
    case 'filled':
      return {
        headline: withPrice('Sold', fill),
        detail: hasProfitLater
          ? `${isFullCostBack ? 'What you paid' : formatMoney(paidBack)} is back in the balance it came from. ${PROFIT_LATER}`
          : 'The money is in the balance you paid from.',
      }
    case 'partial':
      return {
        headline: withPrice('Partly sold', fill),
        detail: hasProfitLater
          ? `${rest} On what sold, ${isFullCostBack ? 'your cost' : formatMoney(paidBack)} is back now. ${PROFIT_LATER}`
          : rest,
      }
    case 'unfilled':
      return {
        headline: `Unsold — your offer ${ENDING_WORDS[ending ?? 'cancelled']}`,
        detail: 'You still hold all of your contracts.',
      }
    case 'resting':
      return {
        headline: `Unsold — offered at ${price}`,
        detail: 'Nobody has bought them yet. The offer stands until they do, or it expires.',
      }
    default:
      return PLACED_TEXTS.sell
  }
}

const PROFIT_LATER = 'The profit arrives when the game settles, unless it’s a push.'

const ENDING_WORDS = { expired: 'expired', cancelled: 'was cancelled' }

function withPrice(what: string, price: string | undefined): string {
  return price ? `${what} at ${price}` : what
}
