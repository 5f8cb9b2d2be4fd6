import {
  getAllMarkets,
  getLeagues,
  type Id,
  type League,
  type MarketDefinition,
} from '@quorvex/api'
import { REFERENCE_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'

/** Leagues without a priority come last. */
const LAST = 999

const leaguesQuery = queryOptions({
  queryKey: ['reference', 'leagues'],
  queryFn: () => getLeagues(),
  ...REFERENCE_QUERY_OPTIONS,
})

const marketsQuery = queryOptions({
  queryKey: ['reference', 'markets'],
  queryFn: () => getAllMarkets(),
  ...REFERENCE_QUERY_OPTIONS,
})

/** Has the lists read before a screen asks for them: mounted once, beside the screens. */
export function useReferenceAhead() {
  const queryClient = useQueryClient()
  const { ready, playerId } = useApi()
  // Another player's session begins with an empty cache.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each player
  useEffect(() => {
    if (!ready) return
    void queryClient.prefetchQuery(leaguesQuery)
    void queryClient.prefetchQuery(marketsQuery)
  }, [ready, playerId, queryClient])
}

/** The leagues on offer, in the order to show them. */
export function useLeagues() {
  const { ready } = useApi()
  return useQuery({
    ...leaguesQuery,
    select: answer => offeredLeagues(answer.leagues),
    enabled: ready,
  })
}

export function useMarketDefs() {
  const { ready } = useApi()
  return useQuery({
    ...marketsQuery,
    select: answer => answer.markets ?? [],
    enabled: ready,
  })
}

/** By the text of the league's id; empty until the leagues are here. */
export function useLeaguesMap(): Map<string, League> {
  const { data = [] } = useLeagues()
  return new Map(data.map(league => [String(league.league_id), league]))
}

export function useLeague(id: Id | undefined): League | undefined {
  return useLeaguesMap().get(String(id))
}

/** By the text of the market's id; empty until the definitions are here. */
export function useMarketDefsMap(): Map<string, MarketDefinition> {
  const { data = [] } = useMarketDefs()
  return new Map(data.map(definition => [String(definition.market_id), definition]))
}

export function useMarketDef(id: Id | undefined): MarketDefinition | undefined {
  return useMarketDefsMap().get(String(id))
}

export function offeredLeagues(leagues: League[] = []): League[] {
  return leagues
    .filter(({ status }) => status === 'active')
    .sort((one, other) => (one.priority ?? LAST) - (other.priority ?? LAST))
}
