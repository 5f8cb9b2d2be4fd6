import { endInvitationsBetween } from '@quorvex/service/contests'
import { endChallengesBetween, trackRecord } from '@quorvex/service/exchange'
import {
  deleteNewsFrom,
  maySee,
  notify,
  type Player,
  playerById,
  playersIn,
} from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { visiblePurchases } from './activity'
import { pageOf } from './pages'

const WEEK = 7 * 24 * 3_600_000

/**
 * Returns a player whose page the viewer may open. Everybody else gets the
 * same error as for a missing player.
 */
export function requireVisiblePlayer(
  world: World,
  viewer: Player | undefined,
  player_id: string,
): Player {
  const player = playersIn(world).byId.get(player_id)
  if (!player || !maySee(viewer, player, 'profile')) throw new Refusal(404, 'Player not found')
  return player
}

/** Whether the viewer may see the player at all. A block hides two players from each other. */
export function isVisibleTo(world: World, viewer: Player | undefined, player_id: string): boolean {
  const player = playersIn(world).byId.get(player_id)
  return player !== undefined && maySee(viewer, player, 'profile')
}

export function follow(world: World, me: Player, player_id: string) {
  if (me.blocked.has(player_id)) throw new Refusal(422, 'Unblock this player first.')
  const player = requireVisiblePlayer(world, me, player_id)
  if (player === me) throw new Refusal(422, 'You can’t follow yourself.')
  if (me.follows.has(player_id)) return
  me.follows.set(player_id, Number(world.newId()))
  notify(world, player, {
    title: `${me.username || 'A player'} follows you`,
    category: 'social.follows',
    link: { pathname: '/player/[id]', params: { id: me.player_id } },
    mergeKey: `follow:${me.player_id}`,
    causedBy: me.player_id,
  })
}

/** Blocks a player. Follows, notifications, and open challenges and invitations between the two are removed. */
export function block(world: World, me: Player, player_id: string) {
  const player = playerById(world, player_id)
  if (player === me) throw new Refusal(422, 'You can’t block yourself.')
  me.blocked.add(player_id)
  me.follows.delete(player_id)
  player.follows.delete(me.player_id)
  deleteNewsFrom(player_id, me)
  deleteNewsFrom(me.player_id, player)
  endChallengesBetween(world, me.player_id, player_id)
  endInvitationsBetween(world, me.player_id, player_id)
}

type FollowDirection = 'followers' | 'following'

/** Returns the followers of a player, or those whom the player follows, each with the position to sort by. */
function visibleFollows(
  world: World,
  viewer: Player | undefined,
  player: Player,
  which: FollowDirection,
) {
  const network =
    which === 'following'
      ? [...player.follows]
      : [...playersIn(world).byId.values()].flatMap(({ player_id, follows }) => {
          const position = follows.get(player.player_id)
          return position === undefined ? [] : [[player_id, position] as const]
        })
  return network.filter(([player_id]) => isVisibleTo(world, viewer, player_id))
}

export function followList(
  world: World,
  viewer: Player | undefined,
  player_id: string,
  which: FollowDirection,
  cursor?: number,
) {
  const network = visibleFollows(
    world,
    viewer,
    requireVisiblePlayer(world, viewer, player_id),
    which,
  )
  const page = pageOf(network, ([, position]) => position, cursor)
  return { ...page, items: page.items.map(([id]) => ({ player_id: id })) }
}

export function profileOf(world: World, viewer: Player | undefined, player_id: string) {
  // Players can still open the page of somebody they have blocked, because they unblock them there.
  if (viewer?.blocked.has(player_id)) {
    return { viewer_follows: false, viewer_blocked: true, record_private: true }
  }
  const player = requireVisiblePlayer(world, viewer, player_id)
  const showsRecord = maySee(viewer, player, 'record')
  return {
    follower_count: visibleFollows(world, viewer, player, 'followers').length,
    following_count: visibleFollows(world, viewer, player, 'following').length,
    viewer_follows: viewer?.follows.has(player_id) ?? false,
    viewer_blocked: false,
    record_private: !showsRecord,
    ...(showsRecord && trackRecord(world, player_id)),
  }
}

/** Returns the players who have traded most this week, as far as `me` may see their trades. */
export function suggestions(world: World, me: Player, limit: number) {
  const since = world.clock.now() - WEEK
  const active = [...playersIn(world).byId.values()]
    .filter(player => player !== me && !me.follows.has(player.player_id))
    .map(player => {
      const purchases = visiblePurchases(world, me, player, since)
      const games = new Set(purchases.map(({ contest }) => contest)).size
      return { player_id: player.player_id, recent_actions: purchases.length, games }
    })
    .filter(({ recent_actions }) => recent_actions > 0)
    .sort((one, other) => other.recent_actions - one.recent_actions)
  return { suggestions: active.slice(0, limit), has_network: me.follows.size > 0 }
}
