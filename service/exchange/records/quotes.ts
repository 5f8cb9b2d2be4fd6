import type { World } from '@quorvex/service/world'
import { resolveOutcome } from '../core/markets/outcomes'
import { fromHundredths } from '../core/money'
import { bestBid, bestOffer, bidsOf, type Level, offersOf } from '../core/trading/book'
import type { Outcome } from '../state'
import { exchangeIn } from '../state'

type PriceQuote = { order_context_hash: string; best_price?: number; best_bid?: number }

export function quoteOf(outcome: Outcome): PriceQuote {
  const offer = bestOffer(outcome)
  const bid = bestBid(outcome)
  return {
    order_context_hash: outcome.key,
    best_price: offer && fromHundredths(offer),
    best_bid: bid && fromHundredths(bid),
  }
}

/** Returns the current prices of outcomes. Those that nobody has traded yet are left out. */
export function quotesOf(world: World, keys: string[]): PriceQuote[] {
  return keys.flatMap(key => {
    const outcome = exchangeIn(world)
      .pairs.get(key)
      ?.outcomes.find(each => each.key === key)
    return outcome ? [quoteOf(outcome)] : []
  })
}

/** Returns the order book of an outcome. It is empty if nobody has traded the outcome yet. */
export function orderBook(world: World, key: string) {
  const outcome = resolveOutcome(world, key)
  const sized = ({ price, cents }: Level) => ({
    price: fromHundredths(price),
    size: fromHundredths(cents),
  })
  return {
    levels: outcome ? offersOf(outcome).map(sized) : [],
    bids: outcome ? bidsOf(outcome).map(sized) : [],
  }
}
