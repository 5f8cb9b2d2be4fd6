import { playersIn } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { opposite } from '../core/markets/outcomes'
import { fromHundredths } from '../core/money'
import { counterStake } from '../core/trading/largestTrade'
import { type BuyOrder, type Entry, exchangeIn } from '../state'

/** Returns a challenge as one of its two players sees it, with that player's own outcome, stake and price. */
function challengeRecord(world: World, order: BuyOrder, viewer: string) {
  const { order_id, owner, opponent = '', market_type, price, stake, expires_at } = order
  const isSender = viewer === owner
  const outcome = isSender ? order.outcome : opposite(order.outcome)
  const player_id = isSender ? opponent : owner
  const { contest } = outcome.pair
  const answer = counterStake(price, stake)
  const amount = isSender ? stake : answer
  return {
    order_id,
    order_context_hash: outcome.key,
    title: outcome.title,
    status: statusOf(order),
    opponent: { player_id, username: playersIn(world).byId.get(player_id)?.username },
    amount: fromHundredths(amount),
    // Calculated from the stakes, which are rounded to whole cents. It can differ a little from the agreed
    // price, but matches what the winner gets.
    price: amount / (stake + answer),
    market_type,
    expire_datetime: expires_at && world.clock.iso(expires_at),
    event_id: contest.contest_id,
    event_type: contest.contest_type,
  }
}

function statusOf({ status, cancel_type }: BuyOrder): string {
  if (status === 'working') return 'pending'
  if (status === 'filled') return 'accepted'
  return cancel_type ?? 'cancelled'
}

/** Returns the entry's challenges that are pending or accepted. */
export function runningChallenges(world: World, { owner, challenges }: Entry) {
  return challenges
    .filter(order => order.status !== 'cancelled')
    .map(order => ({
      ...challengeRecord(world, order, owner),
      direction: order.owner === owner ? 'sent' : 'received',
    }))
}

/**
 * Returns the player's pending and expired challenges. Others are left out, because the app would show
 * buttons to accept or withdraw them.
 */
export function listChallenges(world: World, player_id: string, direction: 'sent' | 'received') {
  return [...(exchangeIn(world).entries.get(player_id)?.values() ?? [])]
    .flatMap(entry => entry.challenges)
    .filter(order => (order.owner === player_id) === (direction === 'sent'))
    .map(order => challengeRecord(world, order, player_id))
    .filter(({ status }) => status === 'pending' || status === 'expired')
}
