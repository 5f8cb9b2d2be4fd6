import { getPlayersByIds, type Id, type PlayerRecord } from '@quorvex/api'
import { keepPreviousData } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'
import { withCachedFallback } from './withCachedFallback'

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

/** The ids of anonymous players begin with this prefix, followed by the name to show. */
const ANON_ID_PREFIX = 'anon:'

/**
 * Loads the names of these players in one request. The returned function `identity` also works for unknown
 * players, with a placeholder name.
 */
export function usePlayerNames(ids: MaybeId[]) {
  const fetchedIds = idsToFetch(ids)
  const names = useAccountQuery({
    queryKey: ['players', 'bulk', fetchedIds.join(',')],
    queryFn: context => withCachedFallback(() => playersById(fetchedIds), context),
    select: identitiesById,
    enabled: fetchedIds.length > 0,
    staleTime: 600_000,
    gcTime: 1_800_000,
    // When the list of ids changes, the names that are already loaded stay visible.
    placeholderData: keepPreviousData,
  })
  const byId = names.data ?? new Map<string, PlayerIdentity>()
  return { byId, identity: (id: MaybeId) => identityOf(id, byId) }
}

async function playersById(ids: string[]): Promise<PlayerRecord[]> {
  return (await getPlayersByIds(ids)).players ?? []
}

/** Whether the player hides their name in a contest. Then there is no profile page to link to. */
export const isAnonymous = (id: MaybeId) => String(id).startsWith(ANON_ID_PREFIX)

/** Returns the first name that isn't empty. Without one, the end of the id tells players apart. */
export function displayName(id: MaybeId, ...names: (string | undefined)[]): string {
  return names.find(Boolean) ?? `Player ${String(id ?? '').slice(-4) || '—'}`
}

/** Returns the ids to look up. Anonymous players and invalid ids are left out. */
export function idsToFetch(ids: MaybeId[]): string[] {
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
  return known.get(playerId) ?? { playerId, name: displayName(playerId), short }
}

function identityFrom(player: PlayerRecord): PlayerIdentity {
  const playerId = String(player.player_id)
  const username = player.username || undefined
  const fullName = [player.first_name, player.last_name].filter(Boolean).join(' ')
  return {
    playerId,
    name: username ? `@${username}` : displayName(playerId, fullName),
    username,
    avatarUrl: player.profile_pic || player.image?.url || undefined,
    short: (username || fullName || playerId).slice(0, 3).toUpperCase(),
  }
}
