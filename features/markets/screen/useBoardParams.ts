import type { TeamFilterValue } from '@quorvex/exchange/schedule'
import { router, useLocalSearchParams } from 'expo-router'

export type BoardView = 'games' | 'futures'

type BoardParams = {
  league_id?: string
  view?: string
  group?: string
  ranked?: string
  q?: string
}

/** The board's filters are stored in its URL. So they can be linked to, and survive a visit to a game. */
export function useBoardParams() {
  const params = useLocalSearchParams<BoardParams>()
  const { league_id, group, ranked, q = '' } = params
  const view: BoardView = params.view === 'futures' ? 'futures' : 'games'
  const set = (next: BoardParams) => router.setParams(next)
  return {
    /** Undefined stands for the most traded contests of all leagues. */
    leagueId: league_id || undefined,
    setLeague: (next: string | undefined) =>
      set({ league_id: next, view: undefined, group: undefined, ranked: undefined, q: undefined }),
    view,
    setView: (next: BoardView) => set({ view: next === 'futures' ? next : undefined }),
    teamFilter: { group, rankedOnly: ranked === '1' },
    setTeamFilter: (next: TeamFilterValue) =>
      set({ group: next.group, ranked: next.rankedOnly ? '1' : undefined }),
    query: q,
    setQuery: (next: string) => set({ q: next || undefined }),
  }
}
