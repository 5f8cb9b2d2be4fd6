import { deedsOf, endChallengesBetween, trackRecord } from '@quorvex/service/exchange'
import {
  areApart,
  audienceOf,
  notify,
  type Player,
  playerById,
  playersIn,
} from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { pageOf } from './pages'
import { socialIn } from './state'

const WEEK = 7 * 24 * 3_600_000

/** A player as another one, or a visitor, may see them. To those apart there is no such player. */
export function visiblePlayer(world: World, viewer: Player | undefined, player_id: string): Player {
  const player = playersIn(world).byId.get(player_id)
  // Whoever blocked somebody still opens their profile: that is where it is undone.
  if (!player || (viewer && player.blocked.has(viewer.player_id))) {
    throw new Refusal(404, 'Player not found')
  }
  return player
}

export function isApart(world: World, viewer: Player | undefined, player_id: string): boolean {
  const player = playersIn(world).byId.get(player_id)
  return viewer !== undefined && player !== undefined && areApart(viewer, player)
}

export function follow(world: World, me: Player, player_id: string) {
  const player = visiblePlayer(world, me, player_id)
  if (player === me) throw new Refusal(422, 'You can’t follow yourself.')
  if (areApart(me, player)) throw new Refusal(422, 'Unblock this player first.')
  const followed = followedBy(world, me.player_id)
  if (followed.has(player_id)) return
  followed.set(player_id, Number(world.newId()))
  notify(world, player, {
    title: `${me.username || 'A player'} follows you`,
    category: 'social.follows',
    link: { pathname: '/player/[id]', params: { id: me.player_id } },
    about: `follow:${me.player_id}`,
  })
}

export function unfollow(world: World, me: Player, player_id: string) {
  followedBy(world, me.player_id).delete(player_id)
}

/** Neither follows the other any more, and what they had offered each other is taken back. */
export function block(world: World, me: Player, player_id: string) {
  const player = playerById(world, player_id)
  if (player === me) throw new Refusal(422, 'You can’t block yourself.')
  me.blocked.add(player_id)
  unfollow(world, me, player_id)
  unfollow(world, player, me.player_id)
  endChallengesBetween(world, me.player_id, player_id)
}

/** Whom a player follows, each with the place of the follow. */
export function followedBy(world: World, player_id: string): Map<string, number> {
  const { follows } = socialIn(world)
  const followed = follows.get(player_id) ?? new Map<string, number>()
  follows.set(player_id, followed)
  return followed
}

function followersOf(world: World, player_id: string): Map<string, number> {
  return new Map(
    [...socialIn(world).follows].flatMap(([follower, followed]) => {
      const place = followed.get(player_id)
      return place === undefined ? [] : [[follower, place] as const]
    }),
  )
}

export function followList(
  world: World,
  viewer: Player | undefined,
  player_id: string,
  which: 'followers' | 'following',
  cursor?: number,
) {
  visiblePlayer(world, viewer, player_id)
  const page = pageOf(
    seen(world, viewer, (which === 'followers' ? followersOf : followedBy)(world, player_id)),
    ([, place]) => place,
    cursor,
  )
  return { ...page, items: page.items.map(([id]) => ({ player_id: id })) }
}

function seen(world: World, viewer: Player | undefined, players: Map<string, number>) {
  return [...players].filter(([player_id]) => !isApart(world, viewer, player_id))
}

export function profileOf(world: World, viewer: Player | undefined, player_id: string) {
  const player = visiblePlayer(world, viewer, player_id)
  const isPrivate = player !== viewer && audienceOf(player, 'share_orders') === 'private'
  return {
    player_id,
    follower_count: seen(world, viewer, followersOf(world, player_id)).length,
    following_count: seen(world, viewer, followedBy(world, player_id)).length,
    viewer_follows: viewer !== undefined && followedBy(world, viewer.player_id).has(player_id),
    viewer_blocked: viewer?.blocked.has(player_id) ?? false,
    record_private: isPrivate,
    ...(!isPrivate && trackRecord(world, player_id)),
  }
}

/** Players who trade a lot this week, and let everybody see it. */
export function suggestions(world: World, me: Player, limit: number) {
  const followed = followedBy(world, me.player_id)
  const since = world.clock.now() - WEEK
  const active = [...playersIn(world).byId.values()]
    .filter(player => player !== me && !areApart(player, me) && !followed.has(player.player_id))
    .filter(player => audienceOf(player, 'share_orders') !== 'private')
    .map(({ player_id }) => {
      const { hiddenOrders } = socialIn(world)
      const deeds = deedsOf(world, player_id, since).filter(
        ({ order_id }) => !hiddenOrders.has(order_id),
      )
      const games = new Set(deeds.map(({ contest }) => contest)).size
      return { player_id, recent_actions: deeds.length, games }
    })
    .filter(({ recent_actions }) => recent_actions > 0)
    .sort((one, other) => other.recent_actions - one.recent_actions)
  return { suggestions: active.slice(0, limit), has_network: followed.size > 0 }
}
