import { ownerOfOrder, type PublicPurchase, publicPurchasesOf } from '@quorvex/service/exchange'
import { maySee, type Player, playersIn, recordFact } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { socialIn } from './state'

/** Returns what a player has traded since the given time, as far as the viewer may see it. */
export function visiblePurchases(
  world: World,
  viewer: Player,
  player: Player,
  since: number,
): PublicPurchase[] {
  if (!maySee(viewer, player, 'trades')) return []
  const { hiddenOrders } = socialIn(world)
  return publicPurchasesOf(world, player.player_id, since).filter(
    ({ order_id }) => !hiddenOrders.has(order_id),
  )
}

/** Returns the players whom this player follows. */
export function followedPlayers(world: World, { follows }: Player): Player[] {
  return [...follows.keys()].flatMap(followed => playersIn(world).byId.get(followed) ?? [])
}

/** Returns which players in the viewer's network have traded on each game. The keys are like "team:100123". */
export function followedTradersByContest(world: World, viewer: Player): Map<string, Set<string>> {
  const actors = new Map<string, Set<string>>()
  for (const player of followedPlayers(world, viewer)) {
    for (const { contest } of visiblePurchases(world, viewer, player, 0)) {
      const key = `${contest.contest_type}:${contest.contest_id}`
      actors.set(key, (actors.get(key) ?? new Set()).add(player.player_id))
    }
  }
  return actors
}

export function hideOrder(world: World, me: Player, order_id: string, hidden: boolean) {
  if (ownerOfOrder(world, order_id) !== me.player_id) {
    throw new Refusal(404, 'We couldn’t find that order.')
  }
  const { hiddenOrders } = socialIn(world)
  if (!hidden) return void hiddenOrders.delete(order_id)
  hiddenOrders.add(order_id)
  recordFact(world, me, 'trade.hidden')
}

export function hiddenOrdersAmong(world: World, me: Player, order_ids: string[]): string[] {
  return order_ids.filter(
    order_id =>
      socialIn(world).hiddenOrders.has(order_id) && ownerOfOrder(world, order_id) === me.player_id,
  )
}
