/*
 * Reads the events behind a list of games, with one query per contest type, and turns them into a
 * map from "type:id" to status. The queries repeat every 30 seconds, and useNow supplies the time
 * that decides whether an event counts as live. The query results are returned beside the map.
 */
import type { ContestType } from '@quorvex/api'
import { readSportsEvents } from '@quorvex/exchange/board'
import { gameStatus, scheduleGroup } from '@quorvex/exchange/schedule'
import { useNow } from '@quorvex/frame/dates'
import { useApi } from '@quorvex/frame/session'
import { useQueries } from '@tanstack/react-query'

export type Game = { id: string; type: ContestType }

export type GameStatus = {
  live: boolean
  /** Over, or called off. */
  closed: boolean
  period?: string
}

/**
 * The results of useQueries come back in this order, so a result's place tells its type.
 */
const TYPES: ContestType[] = ['team', 'match', 'tournament']

/** Which games, matches and tournaments have started or are over: by "type:id". */
export function useGameStatuses(games: Game[]) {
  const { ready } = useApi()
  const reads = useQueries({
    queries: TYPES.map(type => {
      const ids = games.filter(game => game.type === type).map(({ id }) => id)
      // Without duplicates and sorted, so that the same games in any order share one cache entry:
      // b, a, b gives "a,b".
      const values = [...new Set(ids)].sort((one, other) => (one < other ? -1 : 1))
      return {
        queryKey: ['pickboard', 'events', type, values.join(',')],
        queryFn: async () => ({ events: await readSportsEvents(values, type) }),
        enabled: ready && values.length > 0,
        staleTime: 30_000,
        // A game that starts takes no more picks.
        refetchInterval: 30_000,
        meta: { silent: true },
      }
    }),
  })
  const events = reads.flatMap(({ data }, place) =>
    (data?.events ?? []).map(event => ({ event, key: `${TYPES[place]}:${event.event_id}` })),
  )
  const now = useNow(events.map(({ event }) => event.scheduled_datetime))
  // A game whose event has not loaded has no entry here.
  return {
    statuses: new Map<string, GameStatus>(
      events.map(({ event, key }) => [
        key,
        { ...gameStatus(event), live: scheduleGroup(event, now) === 'live' },
      ]),
    ),
    reads,
  }
}
