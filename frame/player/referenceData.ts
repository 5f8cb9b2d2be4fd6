import { getAllMarkets, getLeagues, type League, type MarketDefinition } from '@quorvex/api'
import { REFERENCE_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { queryOptions, useQuery } from '@tanstack/react-query'

/** The priority of leagues without one, so that they come last. */
const LAST_PRIORITY = 999

export const leaguesQuery = queryOptions({
  queryKey: ['reference', 'leagues'],
  queryFn: () => getLeagues(),
  ...REFERENCE_QUERY_OPTIONS,
})

export const marketsQuery = queryOptions({
  queryKey: ['reference', 'markets'],
  queryFn: () => getAllMarkets(),
  ...REFERENCE_QUERY_OPTIONS,
})

/** Returns the active leagues in the order in which they are shown. */
export function useLeagues() {
  const { ready } = useApi()
  return useQuery({
    ...leaguesQuery,
    select: response => activeLeagues(response.leagues),
    enabled: ready,
  })
}

export function useMarketDefs() {
  const { ready } = useApi()
  return useQuery({
    ...marketsQuery,
    select: response => response.markets ?? [],
    enabled: ready,
  })
}

/** Returns the market definitions, keyed by the market's id as a string. Empty until they have loaded. */
export function useMarketDefsMap(): Map<string, MarketDefinition> {
  const { data = [] } = useMarketDefs()
  return new Map(data.map(definition => [String(definition.market_id), definition]))
}

export function activeLeagues(leagues: League[] = []): League[] {
  return leagues
    .filter(({ status }) => status === 'active')
    .sort((one, other) => (one.priority ?? LAST_PRIORITY) - (other.priority ?? LAST_PRIORITY))
}
