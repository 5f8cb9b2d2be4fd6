import type { World } from '@quorvex/service/world'
import { holdingsOf, payoutOf, sellable } from '../core/holdings'
import { fromHundredths } from '../core/money'
import {
  type ChallengeHolding,
  type Entry,
  exchangeIn,
  type Holding,
  type MarketType,
  type Order,
} from '../state'
import { runningChallenges } from './challengeRecords'

/** Returns an entry of the portfolio for the app, or null if there is nothing left to show. */
export function entryRecord(world: World, entry: Entry) {
  const { orders, holding, challengeHoldings } = entry
  const holdings = holdingsOf(entry)
  const units = sum(holdings, 'units')
  const working = orders.filter(order => order.status === 'working')
  const challenges = runningChallenges(world, entry)
  if (units === 0 && holding.sold === 0 && working.length === 0 && challenges.length === 0) {
    return null
  }
  return {
    ...identityOf(entry),
    ...positionOf(holdings),
    invested: fromHundredths(sum(holdings, 'stake')),
    potential_winnings: fromHundredths(units),
    cash_from_sales: fromHundredths(holding.sold),
    resting_buy_orders: working.filter(order => order.kind === 'buy').map(restingRecord),
    resting_sell_orders: working.filter(order => order.kind === 'sale').map(restingRecord),
    closed_buy_orders: closedBuys(entry),
    positions: [...sellableFills(entry), ...challengeHoldings.map(challengeFill)],
    h2h_challenges: challenges,
  }
}

/** Returns an entry that is over, with all that it has cost and paid. */
export function endedRecord(world: World, entry: Entry, at: number) {
  const result = entry.settled?.result
  const holdings = holdingsOf(entry)
  const paid = result
    ? holdings.reduce((total, holding) => total + payoutOf(holding, result), 0)
    : 0
  // The gains of earlier sales are paid only with the result, and not at all after a draw.
  const unpaidGains = result === undefined || result === 'draw' ? sum(holdings, 'gain') : 0
  return {
    ...identityOf(entry),
    ...positionOf(holdings),
    invested: fromHundredths(sum(holdings, 'bought')),
    cash_from_sales: fromHundredths(sum(holdings, 'sold') - unpaidGains),
    net_winnings: fromHundredths(paid),
    winnings: fromHundredths(result === 'win' ? paid : 0),
    result_ind: result,
    settled_at: world.clock.iso(at),
    positions: [...sellableFills(entry), ...entry.challengeHoldings.map(challengeFill)],
    closed_buy_orders: closedBuys(entry),
    h2h_challenges: runningChallenges(world, entry),
  }
}

function identityOf({ outcome, market_type }: Entry) {
  const { contest, definition } = outcome.pair
  return {
    order_context_hash: outcome.key,
    title: outcome.title,
    side: outcome.side,
    event_id: contest.contest_id,
    event_type: contest.contest_type,
    market_id: definition.market_id,
    market_type,
  }
}

function positionOf(holdings: Holding[]) {
  const units = sum(holdings, 'units')
  return {
    position: fromHundredths(units),
    contracts: fromHundredths(units),
    position_price: units > 0 ? sum(holdings, 'stake') / units : undefined,
  }
}

function closedBuys({ orders }: Entry) {
  return orders
    .filter(order => order.kind === 'buy' && order.status !== 'working')
    .map(({ order_id }) => ({ order_id }))
}

function sum(holdings: Holding[], of: 'units' | 'stake' | 'sold' | 'bought' | 'gain'): number {
  return holdings.reduce((total, holding) => total + holding[of], 0)
}

type EntryRecord = NonNullable<ReturnType<typeof entryRecord>>

/** Returns the player's portfolio with real money or for practice, by outcome key. */
export function portfolioOf(world: World, player_id: string, market_type: MarketType) {
  const book: Record<string, EntryRecord> = {}
  for (const entry of exchangeIn(world).entries.get(player_id)?.values() ?? []) {
    const record = entry.market_type === market_type && entryRecord(world, entry)
    if (record) book[record.order_context_hash] = record
  }
  return book
}

function restingRecord(order: Order) {
  const { order_id, price, open, kind } = order
  const base = { order_id, price: fromHundredths(price), open_amt: fromHundredths(open) }
  if (kind === 'sale') return { ...base, order_type: 'limit' }
  const { order_type, spent, opponent } = order
  return {
    ...base,
    called_amt: fromHundredths(spent),
    order_type,
    ...(opponent && { h2h: true, h2h_id: opponent }),
  }
}

/**
 * Returns the player's purchases, each reduced to the part that can still be sold. The app offers their sum
 * for sale, so contracts that are already for sale mustn't count.
 */
function sellableFills(entry: Entry) {
  const free = sellable(entry)
  if (free.stake === 0) return []
  const { fills } = entry.holding
  const units = fills.reduce((sum, fill) => sum + fill.units, 0)
  const stake = fills.reduce((sum, fill) => sum + fill.stake, 0)
  return fills.map(fill => {
    const cents = (fill.stake * free.stake) / stake
    return {
      position_id: fill.position_id,
      order_id: fill.order_id,
      position: fromHundredths(cents),
      price: cents / ((fill.units * free.units) / units),
    }
  })
}

/** Returns the contracts of an accepted challenge. `challenger` tells the app that they can't be sold. */
function challengeFill({ order, holding: { units, stake } }: ChallengeHolding) {
  return {
    position_id: order.order_id,
    order_id: order.order_id,
    position: fromHundredths(stake),
    price: stake / units,
    challenger: { player_id: order.opponent },
  }
}
