/*
 * Makes one small purchase at the best offer for a seeded trader and, now and then, sells the
 * holding at the best bid. The purchase, the lookup of the entry and the sale share one `publish`
 * task.
 */
import type { Random, World } from '@quorvex/service/world'
import { findEntry, sellable } from '../../core/holdings'
import { publish } from '../../core/publish'
import { bestBid, bestOffer } from '../../core/trading/book'
import { buy, cancel, sell } from '../../core/trading/orders'
import type { Outcome } from '../../state'

type Trader = { player_id: string; random: Random }

/** Buys a little at the current price, and sometimes sells it again. */
export function trade(world: World, { player_id, random }: Trader, outcome: Outcome) {
  const market_type = 'FOR_MONEY'
  const price = bestOffer(outcome)
  if (price === undefined) return
  // From 500 to 1,900 cents in whole dollars, as the rounded-down factor runs from 0 to 14.
  const stake = 500 + 100 * Math.floor(random() * 15)
  publish(world, () => {
    const order = buy(world, player_id, { key: outcome.key, price, stake, market_type, collar: 2 })
    // Whatever didn't fill at once is withdrawn, so no order of this trader stays in the book.
    if (order.status === 'working') cancel(world, order)
    const entry = findEntry(world, player_id, market_type, outcome.key)
    const bid = bestBid(outcome)
    // About 12 of 100 purchases that could be sold go on to the sale.
    if (!entry || bid === undefined || random() > 0.12) return
    sell(world, player_id, {
      key: outcome.key,
      price: bid,
      stake: sellable(entry).stake,
      market_type,
    })
  })
}
