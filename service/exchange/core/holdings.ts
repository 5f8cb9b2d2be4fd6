import { type Account, type Purse, purseOf, splitCents, type World } from '@quorvex/service/world'
import type { Outcome, Pair } from '../state'
import {
  type BuyOrder,
  type Entry,
  exchangeIn,
  type Holding,
  type MarketType,
  type Result,
  type SaleOrder,
  type SettledEntry,
} from '../state'
import { fundHouse, isHouse } from './house'
import { opposite } from './markets/outcomes'

type Purses = Record<Purse, number>

const PURSES: Purse[] = ['cash', 'promo', 'practice']

/** Returns the account that holds the money of a player's working orders. */
export function ordersAccount(player_id: string): Account {
  return `held:orders:${player_id}`
}

/**
 * Returns the account that holds the money paid for a pair's contracts until settlement. Its balance is
 * always what the holders of either outcome would win, plus the gains that sellers are still owed.
 */
export function stakesAccount({ outcomes }: Pair, market_type: MarketType): Account {
  return `held:contracts:${market_type}:${outcomes[0].key}`
}

export function emptyHolding(): Holding {
  return {
    units: 0,
    stake: 0,
    fills: [],
    stakeByPurse: { cash: 0, promo: 0, practice: 0 },
    paid: { cash: 0, promo: 0, practice: 0 },
    gain: 0,
    sold: 0,
    bought: 0,
  }
}

export function findEntry(world: World, owner: string, market_type: MarketType, key: string) {
  return exchangeIn(world).entries.get(owner)?.get(`${market_type}:${key}`)
}

/** Returns the owner's entry for the outcome. Creates it on first use. */
export function entryOf(
  world: World,
  owner: string,
  market_type: MarketType,
  outcome: Outcome,
): Entry {
  const found = findEntry(world, owner, market_type, outcome.key)
  if (found) return found
  const entry: Entry = {
    owner,
    market_type,
    outcome,
    holding: emptyHolding(),
    orders: [],
    challenges: [],
    challengeHoldings: [],
  }
  const owned = exchangeIn(world).entries.get(owner) ?? new Map<string, Entry>()
  exchangeIn(world).entries.set(owner, owned.set(`${market_type}:${outcome.key}`, entry))
  outcome.pair.entries.push(entry)
  return entry
}

/** Returns the contracts bought in the order book, followed by those of each accepted challenge. */
export function holdingsOf({
  holding,
  challengeHoldings,
}: Pick<Entry, 'holding' | 'challengeHoldings'>): Holding[] {
  return [holding, ...challengeHoldings.map(challenge => challenge.holding)]
}

/**
 * Returns what the contracts pay at settlement, in cents. Gains of earlier sales aren't included. After a
 * draw, the owner gets back the purchase price, minus what earlier sales have already paid back.
 */
export function payoutOf({ units, bought, sold, gain }: Holding, result: Result): number {
  if (result === 'draw') return bought - (sold - gain)
  return result === 'win' ? units : 0
}

/** Returns what the player has won or lost on an outcome in total, sales included. */
export function netResult(entry: SettledEntry): number {
  const { result } = entry.settled
  return holdingsOf(entry).reduce((net, holding) => {
    const { sold, gain, bought } = holding
    // After a draw, the gains of earlier sales aren't paid.
    return net + payoutOf(holding, result) + sold - (result === 'draw' ? gain : 0) - bought
  }, 0)
}

/**
 * Returns how an outcome ended for its holder. Sales can turn a winning pick into a loss and a losing one
 * into a gain. Neither "won" nor "lost" would be true then, so the result is "traded".
 */
export function finalResult(entry: SettledEntry): Result | 'traded' {
  const { result } = entry.settled
  const net = netResult(entry)
  const isMixed = (result === 'win' && net < 0) || (result === 'lose' && net > 0)
  return isMixed ? 'traded' : result
}

/**
 * Returns the part of the position that can be sold. Contracts that are already for sale don't
 * count, nor do those of challenges.
 */
export function sellable({ holding, orders }: Entry): { units: number; stake: number } {
  const left = { units: holding.units, stake: holding.stake }
  for (const order of orders) {
    if (order.kind !== 'sale' || order.status !== 'working') continue
    left.units -= order.open
    left.stake -= order.cost
  }
  return left
}

/** Returns the challenged player's entry, which is for the opposite outcome. */
export function entryOfReceiver(
  world: World,
  { market_type, outcome }: BuyOrder,
  opponent: string,
): Entry {
  return entryOf(world, opponent, market_type, opposite(outcome))
}

/** Pays for an order's contracts and adds them to the holding. */
export function addContracts(
  world: World,
  order: BuyOrder,
  holding: Holding,
  { cost, units }: { cost: number; units: number },
) {
  const { owner, purse, outcome, order_id, market_type } = order
  if (isHouse(owner)) fundHouse(world, cost)
  const from = isHouse(owner) ? 'house' : ordersAccount(owner)
  world.ledger.move(
    from,
    stakesAccount(outcome.pair, market_type),
    cost,
    `Bought: ${outcome.title}`,
  )
  order.open -= cost
  order.spent += cost
  holding.units += units
  holding.stake += cost
  holding.bought += cost
  holding.stakeByPurse[purse] += cost
  holding.paid[purse] += cost
  // Only players' fills are kept, to show them in the portfolio. The house has too many.
  if (!isHouse(owner)) {
    holding.fills.push({ position_id: world.newId(), order_id, units, stake: cost })
  }
}

/**
 * Takes sold contracts out of the seller's holding and pays for them. The seller is paid at once, up to
 * what the contracts cost. A gain beyond that is paid only at settlement, because a draw returns all
 * stakes, and the money for that must still be there. Returns the gain that isn't paid yet, in cents.
 */
export function removeContracts(
  world: World,
  order: SaleOrder,
  { holding }: Entry,
  { proceeds, units }: { proceeds: number; units: number },
): number {
  const cost = Math.round((order.cost * units) / order.open)
  const now = Math.min(proceeds, cost)
  order.open -= units
  order.cost -= cost
  const left = 1 - units / holding.units
  holding.fills = holding.fills.map(fill => ({
    ...fill,
    units: fill.units * left,
    stake: fill.stake * left,
  }))
  holding.units -= units
  holding.stake -= cost
  holding.sold += proceeds
  holding.gain += proceeds - now
  const sold = splitBetweenPurses(cost, holding.stakeByPurse)
  for (const purse of PURSES) holding.stakeByPurse[purse] -= sold[purse]
  refund(world, order, holding, splitBetweenPurses(now, sold), `Sold: ${order.outcome.title}`)
  return proceeds - now
}

/** Splits an amount between the player's balances, in proportion to the given amounts. */
export function splitBetweenPurses(cents: number, { cash, promo, practice }: Purses): Purses {
  const [ofCash = 0, ofPromo = 0, ofPractice = 0] = splitCents(cents, [cash, promo, practice])
  return { cash: ofCash, promo: ofPromo, practice: ofPractice }
}

/** Pays money back to the balances that it came from. */
export function refund(
  world: World,
  { owner, outcome, market_type }: Pick<Entry, 'owner' | 'outcome' | 'market_type'>,
  { paid }: Holding,
  shares: Purses,
  why: string,
) {
  for (const purse of PURSES) {
    const share = shares[purse]
    if (share === 0) continue
    paid[purse] -= share
    world.ledger.move(
      stakesAccount(outcome.pair, market_type),
      ownerAccount(owner, purse),
      share,
      why,
    )
  }
}

export function ownerAccount(owner: string, purse: Purse): Account {
  return isHouse(owner) ? 'house' : purseOf(owner, purse)
}
