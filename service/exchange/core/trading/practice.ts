import { Refusal, type World } from '@quorvex/service/world'
import type { BuyOrder } from '../../state'
import { acquire, entryOf } from '../holdings'
import { opposite } from '../markets/outcomes'
import { offersOf } from './book'
import { counterStake } from './deal'
import { end, tell } from './matching'
import { type Buy, newBuy, takeStake } from './orders'

/** Takes the other side of every practice buy. */
const TEACHER = 'house:practice'

/**
 * A practice buy fills at once at the prices on display, or not at all. The offers stay as they are:
 * they are for real money, and the house takes the other side.
 */
export function buyForPractice(world: World, owner: string, wanted: Buy): BuyOrder {
  const order = newBuy(world, owner, wanted)
  const reach = order.price + order.collar
  const parts: { price: number; cost: number }[] = []
  let left = order.stake
  for (const { price, cents } of offersOf(order.outcome)) {
    if (price > reach || left === 0) break
    const cost = Math.min(left, cents)
    parts.push({ price, cost })
    left -= cost
  }
  if (left > 0) throw new Refusal(422, 'There isn’t that much on offer at this price.')

  takeStake(world, order)
  for (const { price, cost } of parts) fill(world, order, price, cost)
  end(world, order, 'filled')
  return order
}

function fill(world: World, order: BuyOrder, price: number, cost: number) {
  const othersCost = counterStake(price, cost)
  const units = cost + othersCost
  const { market_type } = order
  const counter: BuyOrder = { ...order, owner: TEACHER, outcome: opposite(order.outcome) }
  const { holding } = entryOf(world, order.owner, market_type, order.outcome)
  const others = entryOf(world, TEACHER, market_type, counter.outcome).holding
  acquire(world, order, holding, { cost, units })
  acquire(world, counter, others, { cost: othersCost, units })
  tell(world, order, { kind: 'filled', amount: cost, price, units })
}
