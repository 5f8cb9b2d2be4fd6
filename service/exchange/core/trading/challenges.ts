/*
 * Lets one player offer a bet to one named opponent, who accepts or declines it. The sender's
 * stake is taken when the challenge is placed, and the same order object is listed in the entries
 * of both players. Accepting builds a mirrored order on the opposite outcome, takes its stake, and
 * fills both orders directly against each other. An answer is possible only while the order is
 * still working.
 */
import { isBlockedBetween, playerById, recordFact } from '@quorvex/service/players'
import { isOpen } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { type BuyOrder, type Entry, exchangeIn, type Holding } from '../../state'
import { addContracts, emptyHolding, entryOf, entryOfReceiver } from '../holdings'
import { opposite } from '../markets/outcomes'
import { notifyAboutChallenge } from '../notifications'
import { publish } from '../publish'
import { counterStake } from './largestTrade'
import { addEvent, endOrder } from './matching'
import { type BuyRequest, cancel, newBuy, takeStake } from './orders'
import type { PermissionCheck } from './permissions'

/** Places a buy order that only one opponent can take the other side of. It never enters the order book. */
export function challenge(
  world: World,
  owner: string,
  wanted: BuyRequest,
  opponent: string,
): BuyOrder {
  if (opponent === owner) throw new Refusal(422, 'You can’t challenge yourself.')
  const receiver = playerById(world, opponent)
  const sender = playerById(world, owner)
  if (isBlockedBetween(receiver, sender)) {
    throw new Refusal(422, 'You can’t challenge this player.')
  }
  // The collar is zero because accept prices the other side from exactly this price.
  const order: BuyOrder = {
    ...newBuy(world, owner, { ...wanted, collar: 0 }),
    order_type: 'h2h',
    opponent,
  }
  takeStake(world, order)
  // Both entries hold the same order object, so a change of its status shows for both players.
  // endChallengesBetween relies on this too.
  for (const entry of [
    entryOf(world, owner, order.market_type, order.outcome),
    entryOfReceiver(world, order, opponent),
  ]) {
    entry.challenges.push(order)
    exchangeIn(world).changes.entries.add(entry)
  }
  recordFact(world, sender, 'h2h.sent')
  recordFact(world, receiver, 'h2h.received')
  notifyAboutChallenge(world, order, 'receiver', 'challenged you')
  return order
}

/**
 * Accepts a challenge by buying the opposite outcome. Neither player can sell before the result. Returns
 * the order of the player who accepts.
 */
export function accept(
  world: World,
  player_id: string,
  order_id: string,
  check: PermissionCheck = () => {},
): BuyOrder {
  const order = pendingChallenge(world, player_id, order_id)
  check(order.market_type)
  if (!isOpen(order.outcome.pair.contest)) throw new Refusal(409, 'This market is closed.')
  const { market_type, price, stake } = order
  // The two prices add up to a dollar. For $10 at 40¢, the other side stakes 1000 × 60 / 40 = 1500
  // cents at 60¢, which makes 2,500 units that pay $25.
  const counterOrder: BuyOrder = {
    ...newBuy(world, player_id, {
      key: opposite(order.outcome).key,
      price: 100 - price,
      stake: counterStake(price, stake),
      market_type,
    }),
    order_type: 'h2h',
    opponent: order.owner,
  }
  // This comes before any holding is filled: if it throws, the sender's order is still working.
  takeStake(world, counterOrder)
  const units = stake + counterOrder.stake
  for (const side of [order, counterOrder]) {
    const holding: Holding = emptyHolding()
    addContracts(world, side, holding, { cost: side.stake, units })
    addEvent(world, side, { kind: 'filled', amount: side.stake, price: side.price, units })
    endOrder(world, side, 'filled')
    const entry = entryOf(world, side.owner, market_type, side.outcome)
    entry.challengeHoldings.push({ order: side, holding })
  }
  notifyAboutChallenge(world, order, 'sender', 'accepted your challenge')
  return counterOrder
}

/** Declines a challenge. Returns the entry of the player who declines, for the outcome that was offered. */
export function decline(world: World, player_id: string, order_id: string): Entry {
  const order = pendingChallenge(world, player_id, order_id)
  cancel(world, order, 'declined')
  notifyAboutChallenge(world, order, 'sender', 'declined your challenge')
  return entryOfReceiver(world, order, player_id)
}

/** Cancels the unanswered challenges between two players. */
export function endChallengesBetween(world: World, one: string, other: string) {
  // One player's entries are enough, because they list both sent and received challenges. The list
  // is built before the first cancellation.
  const offered = [...(exchangeIn(world).entries.get(one)?.values() ?? [])]
    .flatMap(({ challenges }) => challenges)
    .filter(
      ({ status, owner, opponent }) => status === 'working' && [owner, opponent].includes(other),
    )
  publish(world, () => {
    for (const order of offered) cancel(world, order)
  })
}

/**
 * Finds the challenge for its opponent only. The sender gets the same 404 as for an unknown id,
 * and the status is tested last, so only the opponent learns that a challenge has ended.
 */
function pendingChallenge(world: World, player_id: string, order_id: string): BuyOrder {
  const order = exchangeIn(world).orders.get(order_id)
  if (order?.kind !== 'buy' || order.order_type !== 'h2h' || order.opponent !== player_id) {
    throw new Refusal(404, 'We couldn’t find that challenge.')
  }
  if (order.status !== 'working') throw new Refusal(409, 'That challenge is no longer open.')
  return order
}
