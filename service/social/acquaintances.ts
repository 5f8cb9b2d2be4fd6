/*
 * Suggests people a player may know. Ids are collected from three sources into one map, then
 * turned into profiles, filtered by visibility and search text, sorted, and only then cut to
 * `limit`, so hidden players never use up places in the result.
 */
import {
  maySee,
  type Player,
  playersIn,
  publicProfile,
  usernameSearch,
} from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { groupsOf } from './groups'
import { socialIn } from './state'
import { threadOf, wallOf } from './threads'

type Reason = 'follow' | 'group' | 'interacted'

type Search = { q?: string; exclude_group_id?: string; limit: number }

/** Returns players whom `me` follows, shares a group with or has talked to, each with the reason. */
export function acquaintances(
  world: World,
  me: Player,
  { q = '', exclude_group_id = '', limit }: Search,
) {
  // The first reason stays, so the order of the `add` calls is a ranking: somebody both followed
  // and in a shared group is listed as 'follow'.
  const known = new Map<string, Reason>()
  const add = (player_ids: Iterable<string>, reason: Reason) => {
    for (const player_id of player_ids) if (!known.has(player_id)) known.set(player_id, reason)
  }
  add(me.follows.keys(), 'follow')
  for (const { members } of groupsOf(world, me)) add(members.keys(), 'group')
  add(talkedTo(world, me), 'interacted')

  // Undefined when no group has this id, and then nobody is excluded.
  const excluded = socialIn(world).groups.get(exclude_group_id)?.members
  const { matches, exactMatchFirst } = usernameSearch(q)
  return [...known]
    .flatMap(([player_id, reason]) => {
      const player = playersIn(world).byId.get(player_id)
      // `me` has to be dropped here, because the player's own groups list the player as a member
      // too.
      if (!player || player === me || excluded?.has(player_id)) return []
      if (!maySee(me, player, 'profile') || !matches(player)) return []
      const { username, show_name: name, profile_pic } = publicProfile(player)
      return [{ player_id, username, name, avatar_url: profile_pic, reason, score: 0 }]
    })
    .sort(exactMatchFirst)
    .slice(0, limit)
}

/** Returns players who wrote on the player's wall, or on whose wall the player wrote. */
function talkedTo(world: World, { player_id }: Player): string[] {
  const { threads, comments } = socialIn(world)
  const guests = threads.get(threadOf(wallOf(player_id)))?.map(({ author }) => author) ?? []
  // A comment in the thread "post player:42" gives "42", and threads of another form give nothing.
  // Repeated ids do no harm, because `add` skips known ones.
  const wallOwners = [...comments.values()]
    .filter(({ author }) => author === player_id)
    .flatMap(({ thread }) => /^post player:(\d+)$/.exec(thread)?.[1] ?? [])
  return [...guests, ...wallOwners]
}
