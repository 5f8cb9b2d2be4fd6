import { gainOf, type OrderOutcome } from '@quorvex/exchange/orders'
import { formatMoney } from '@quorvex/ui'
import type { FlowMode, Words } from './stages'

type Prices = {
  /** The formatted average fill price. Undefined until something has filled. */
  fill?: string
  /** The formatted price of the order, with the maximum that a market order may pay. */
  price: string
  /** For a sale: the average cost of a contract. */
  basis?: number
}

/** Smaller profits are rounding errors. */
const LEAST_PROFIT = 0.005

/** Smaller losses may come from rounding: each bid that fills a part of a sale can round by a cent. */
const LEAST_LOSS = 0.05

const FAILED: Record<FlowMode, string> = {
  buy: 'Order not placed',
  sell: 'Sale not placed',
  challenge: 'Challenge not sent',
}

export function tellFailure(mode: FlowMode, detail: string, isCertain: boolean): Words {
  return { headline: isCertain ? FAILED[mode] : 'It may have gone through', detail }
}

/** Describes the outcome of an order to the player. */
export function tellOutcome(mode: FlowMode, outcome: OrderOutcome, prices: Prices): Words {
  if (mode === 'challenge') return PLACED.challenge
  return mode === 'sell' ? tellSale(outcome, prices) : tellBuy(outcome, prices)
}

const NEWS_WILL_COME = 'We’ll let you know as soon as anything changes.'

/** Shown when the service has accepted the order, but its outcome isn't known. */
export const PLACED: Record<FlowMode, Words> = {
  buy: { headline: 'Order placed', detail: NEWS_WILL_COME },
  sell: { headline: 'Sale placed', detail: NEWS_WILL_COME },
  challenge: {
    headline: 'Challenge sent',
    detail:
      'It is waiting for them to accept. Nobody else can take it, and it expires if they don’t.',
  },
}

function tellBuy({ kind, ending }: OrderOutcome, { fill, price }: Prices): Words {
  switch (kind) {
    case 'filled':
      return { headline: at('Filled', fill), detail: 'It’s in your portfolio.' }
    case 'partial':
      return {
        headline: at('Partly filled', fill),
        detail: ending
          ? `The rest ${ENDED[ending]}. What it held is back in your balance.`
          : `The rest is on the book at ${price}, waiting for someone to take it.`,
      }
    case 'unfilled':
      return {
        headline: `Unfilled — your order ${ENDED[ending ?? 'cancelled']}`,
        detail: 'Nothing was spent. What it held is back in your balance.',
      }
    case 'resting':
      return {
        headline: `Unfilled — working at ${price}`,
        detail: 'Nobody has taken it yet. It stays on the book until they do, or it expires.',
      }
    default:
      return PLACED.buy
  }
}

function tellSale(outcome: OrderOutcome, { fill, price, basis = 0 }: Prices): Words {
  const { kind, ending, filledAmount, contractsSold = 0, fills = [] } = outcome
  const gains = fills
    .map(({ amount = 0, contracts = 0 }) => gainOf(amount, contracts, basis))
    .filter(gain => gain > LEAST_PROFIT)
  const hasProfitLater = gains.length > 0
  const back = gains.reduce((rest, gain) => rest - gain, filledAmount)
  // Some contracts may have sold below cost. Then the player gets back less than they paid.
  const isCostBack = contractsSold * basis - back < LEAST_LOSS
  const rest = ending
    ? `The rest of the offer ${ENDED[ending]}.`
    : `The rest is still offered at ${price}.`
  switch (kind) {
    case 'filled':
      return {
        headline: at('Sold', fill),
        detail: hasProfitLater
          ? `${isCostBack ? 'What you paid' : formatMoney(back)} is back in the balance it came from. ${PROFIT_LATER}`
          : 'The money is in the balance you paid from.',
      }
    case 'partial':
      return {
        headline: at('Partly sold', fill),
        detail: hasProfitLater
          ? `${rest} On what sold, ${isCostBack ? 'your cost' : formatMoney(back)} is back now. ${PROFIT_LATER}`
          : rest,
      }
    case 'unfilled':
      return {
        headline: `Unsold — your offer ${ENDED[ending ?? 'cancelled']}`,
        detail: 'You still hold all of your contracts.',
      }
    case 'resting':
      return {
        headline: `Unsold — offered at ${price}`,
        detail: 'Nobody has bought them yet. The offer stands until they do, or it expires.',
      }
    default:
      return PLACED.sell
  }
}

const PROFIT_LATER = 'The profit arrives when the game settles, unless it’s a push.'

const ENDED = { expired: 'expired', cancelled: 'was cancelled' }

function at(what: string, price: string | undefined): string {
  return price ? `${what} at ${price}` : what
}
