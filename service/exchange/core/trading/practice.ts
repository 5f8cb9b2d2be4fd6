import type { World } from '@quorvex/service/world'
import { type BuyOrder, exchangeIn, type Pair } from '../../state'
import { addContracts, entryOf } from '../holdings'
import { opposite } from '../markets/outcomes'
import { notifyFill } from '../notifications'
import { isUsedUp, offersOf } from './book'
import { counterStake } from './largestTrade'
import { addEvent, endOrder } from './matching'
import { type BuyRequest, newBuy, takeStake } from './orders'

/** The house trader that takes the other side of every practice buy. */
const PRACTICE_TRADER = 'house:practice'

/**
 * Fills a practice order at the current prices of the real-money order book, and lets the rest wait. The
 * offers there aren't used up: the house takes the other side.
 */
export function buyForPractice(world: World, owner: string, wanted: BuyRequest): BuyOrder {
  const order = newBuy(world, owner, wanted)
  takeStake(world, order)
  fillFromOffers(world, order)
  return order
}

/** Fills the waiting practice orders of a pair as far as the current offers allow. */
export function fillWaitingPractice(world: World, { entries }: Pair) {
  for (const entry of entries) {
    if (entry.market_type !== 'FREE') continue
    for (const order of entry.orders) {
      const isWaiting = order.kind === 'buy' && !order.opponent && order.status === 'working'
      if (isWaiting && fillFromOffers(world, order)) notifyFill(world, order)
    }
  }
}

/** Returns whether any part of the order was filled. */
function fillFromOffers(world: World, order: BuyOrder): boolean {
  const before = order.open
  for (const { price, cents } of offersOf(order.outcome)) {
    if (price > order.price + order.collar || isUsedUp(order)) break
    fill(world, order, price, Math.min(order.open, cents))
  }
  if (isUsedUp(order)) endOrder(world, order, 'filled')
  return order.open < before
}

function fill(world: World, order: BuyOrder, price: number, cost: number) {
  const othersCost = counterStake(price, cost)
  const units = cost + othersCost
  const { market_type } = order
  const houseOrder: BuyOrder = {
    ...order,
    owner: PRACTICE_TRADER,
    outcome: opposite(order.outcome),
  }
  const entry = entryOf(world, order.owner, market_type, order.outcome)
  const others = entryOf(world, PRACTICE_TRADER, market_type, houseOrder.outcome).holding
  addContracts(world, order, entry.holding, { cost, units })
  addContracts(world, houseOrder, others, { cost: othersCost, units })
  addEvent(world, order, { kind: 'filled', amount: cost, price, units })
  exchangeIn(world).changes.entries.add(entry)
}
