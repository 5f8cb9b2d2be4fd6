import { getPlayersByIds, type Id, type PlayerRecord } from '@quorvex/api'
import { keepPreviousData } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'
import { keepingKnown } from './keepingKnown'

/** How a player is shown to others. */
export type PlayerIdentity = {
  playerId: string
  name: string
  /** Without the at sign. */
  username?: string
  avatarUrl?: string
  /** Three letters, or "—". */
  short: string
}

type MaybeId = Id | null | undefined

/** Begins the id of a player who hides their identity; the name to show follows it. */
const ANON_ID_PREFIX = 'anon:'

/** Turns ids into names, asked for all at once. `identity` also has something to call the unknown. */
export function usePlayerNames(ids: MaybeId[]) {
  const asked = idsToAsk(ids)
  const names = useAccountQuery({
    queryKey: ['players', 'bulk', asked.join(',')],
    queryFn: context => keepingKnown(() => playersById(asked), context),
    select: identitiesById,
    enabled: asked.length > 0,
    staleTime: 600_000,
    gcTime: 1_800_000,
    // A list that grows keeps the names it has shown.
    placeholderData: keepPreviousData,
  })
  const byId = names.data ?? new Map<string, PlayerIdentity>()
  return { byId, identity: (id: MaybeId) => identityOf(id, byId) }
}

async function playersById(ids: string[]): Promise<PlayerRecord[]> {
  return (await getPlayersByIds(ids)).players ?? []
}

/** Whoever hides their name in a contest has no page to lead to. */
export const isAnonymous = (id: MaybeId) => String(id).startsWith(ANON_ID_PREFIX)

/** The first of the names that says anything. Those who have none are told apart by the end of their ids. */
export function nameOf(id: MaybeId, ...names: (string | undefined)[]): string {
  return names.find(Boolean) ?? `Player ${String(id ?? '').slice(-4) || '—'}`
}

/** Hidden players are never looked up, nor is anything else that is no player's id. */
export function idsToAsk(ids: MaybeId[]): string[] {
  return [...new Set(ids.map(id => String(id ?? '')))]
    .filter(id => /^\d+$/.test(id))
    .sort((one, other) => (one < other ? -1 : 1))
}

export function identitiesById(players: PlayerRecord[]): Map<string, PlayerIdentity> {
  return new Map(players.map(player => [String(player.player_id), identityFrom(player)]))
}

export function identityOf(id: MaybeId, known: Map<string, PlayerIdentity>): PlayerIdentity {
  const playerId = String(id ?? '')
  if (isAnonymous(playerId)) {
    return { playerId, name: playerId.slice(ANON_ID_PREFIX.length) || 'Anonymous', short: '—' }
  }
  const short = playerId.slice(-3).toUpperCase() || '—'
  return known.get(playerId) ?? { playerId, name: nameOf(playerId), short }
}

function identityFrom(player: PlayerRecord): PlayerIdentity {
  const playerId = String(player.player_id)
  const username = player.username || undefined
  const fullName = [player.first_name, player.last_name].filter(Boolean).join(' ')
  return {
    playerId,
    name: username ? `@${username}` : nameOf(playerId, fullName),
    username,
    avatarUrl: player.profile_pic || player.image?.url || undefined,
    short: (username || fullName || playerId).slice(0, 3).toUpperCase(),
  }
}
