import { getPlayersByIds, type Id, type PlayerRecord } from '@quorvex/api'
import { AWAITED_NAME } from '@quorvex/ui'
import { keepPreviousData } from '@tanstack/react-query'
import { useAccountQuery } from './accountQuery'

/** How a player is shown to others. */
export type PlayerIdentity = {
  playerId: string
  name: string
  /** Without the at sign. */
  username?: string
  avatarUrl?: string
  /** Three letters, or "—". */
  short: string
  /** The name is still being looked up. */
  isAwaited?: boolean
}

type MaybeId = Id | null | undefined

/** Begins the id of a player who hides their identity; the name to show follows it. */
const ANON_ID_PREFIX = 'anon:'

/**
 * Turns ids into names, with one request for all of them. `byId` holds those who are known or being
 * looked up; `identity` has something to call everybody.
 */
export function usePlayerNames(ids: MaybeId[]) {
  const asked = idsToAsk(ids)
  const names = useAccountQuery({
    queryKey: ['players', 'bulk', asked.join(',')],
    queryFn: () => playersBy(asked),
    select: answer => identitiesById(answer.players),
    enabled: asked.length > 0,
    staleTime: 600_000,
    gcTime: 1_800_000,
    // A list that grows keeps the names it has shown.
    placeholderData: keepPreviousData,
  })
  // Once a read has failed, nobody knows when a name will come.
  const isAwaited = (names.isLoading || names.isPlaceholderData) && names.errorUpdateCount === 0
  const byId = new Map([...(isAwaited ? asked.map(awaited) : []), ...(names.data ?? [])])
  return { byId, identity: (id: MaybeId) => identityOf(id, byId) }
}

function awaited(playerId: string): [string, PlayerIdentity] {
  return [playerId, { playerId, name: AWAITED_NAME, short: AWAITED_NAME, isAwaited: true }]
}

/** The most that the service names in one answer. */
const MOST_AT_ONCE = 1_000

async function playersBy(ids: string[]) {
  const parts = Array.from({ length: Math.ceil(ids.length / MOST_AT_ONCE) }, (_, part) =>
    ids.slice(part * MOST_AT_ONCE, (part + 1) * MOST_AT_ONCE),
  )
  const answers = await Promise.all(parts.map(getPlayersByIds))
  return { players: answers.flatMap(({ players = [] }) => players) }
}

/** Whoever hides their name in a contest has no page to lead to. */
export const isAnonymous = (id: MaybeId) => String(id).startsWith(ANON_ID_PREFIX)

/** Hidden players are never looked up, nor is anything else that is no player's id. */
export function idsToAsk(ids: MaybeId[]): string[] {
  return [...new Set(ids.map(id => String(id ?? '')))]
    .filter(id => /^\d+$/.test(id))
    .sort((one, other) => (one < other ? -1 : 1))
}

export function identitiesById(players: PlayerRecord[] = []): Map<string, PlayerIdentity> {
  return new Map(players.map(player => [String(player.player_id), identityFrom(player)]))
}

export function identityOf(id: MaybeId, known: Map<string, PlayerIdentity>): PlayerIdentity {
  const playerId = String(id ?? '')
  if (isAnonymous(playerId)) {
    return { playerId, name: playerId.slice(ANON_ID_PREFIX.length) || 'Anonymous', short: '—' }
  }
  const lastDigits = playerId.slice(-4) || '—'
  return (
    known.get(playerId) ?? {
      playerId,
      name: `Player ${lastDigits}`,
      short: lastDigits.slice(-3).toUpperCase(),
    }
  )
}

function identityFrom(player: PlayerRecord): PlayerIdentity {
  const playerId = String(player.player_id)
  const username = player.username || undefined
  const fullName = [player.first_name, player.last_name].filter(Boolean).join(' ').trim()
  return {
    playerId,
    name: username ? `@${username}` : fullName || `Player ${playerId.slice(-4)}`,
    username,
    avatarUrl: player.profile_pic || player.image?.url || undefined,
    short: (username || fullName || playerId).slice(0, 3).toUpperCase(),
  }
}
