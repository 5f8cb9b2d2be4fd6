import {
  type ContestType,
  type DiscoverOptions,
  discoverEngagements,
  type EngagementRecord,
  type EngagementType,
  FlashApi,
  getEngagement,
  getEngagementLeaderboard,
  getEngagementsForContest,
  getFieldPicks,
  getMyCompetitionPicks,
  getMyEngagementInvites,
  getMyEngagements,
  type Id,
} from '@quorvex/api'
import { useAccountQuery, useViewerKey } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { keepPreviousData, useInfiniteQuery, useQuery } from '@tanstack/react-query'

export const engagementKeys = {
  discover: (scope: string, id?: Id, types?: EngagementType[]) =>
    ['engagements', 'discover', scope, id ?? 'none', typesKey(types)] as const,
  own: ['engagements', 'me'] as const,
  me: (state: 'active' | 'history', types?: EngagementType[]) =>
    [...engagementKeys.own, state, typesKey(types)] as const,
  onGame: (gameType: ContestType, gameId: string) =>
    ['engagementsForContest', gameType, gameId] as const,
  invites: ['engagements', 'invites'] as const,
  detail: (key: string) => ['engagements', 'detail', key || 'none'] as const,
  leaderboard: (key: string) => ['engagements', 'leaderboard', key || 'none'] as const,
  picks: (key: string) => ['engagements', 'picks', key || 'none'] as const,
  field: (key: string, playerId?: Id) =>
    ['engagements', 'field', key || 'none', playerId ?? 'all'] as const,
  privacy: (type?: EngagementType) => ['engagements', 'privacy', type ?? 'all'] as const,
}

function typesKey(types: EngagementType[] | undefined): string {
  return types?.join(',') || 'all'
}

/** The number of contests that a game's page lists. */
const MAX_ON_GAME_PAGE = 8

const SHORT_STALE_TIME = { staleTime: 10_000 }

/** How long a list of contests stays fresh. No push reports new contests. */
const LIST_STALE_MS = 30_000

/** Queries the contests that anyone can find. */
export function useDiscoverEngagements(scope = 'public', options: DiscoverOptions = {}) {
  const { ready } = useApi()
  return useQuery({
    queryKey: useViewerKey(engagementKeys.discover(scope, options.id, options.types)),
    queryFn: () => discoverEngagements(scope, options),
    select: answer => answer.engagements ?? [],
    enabled: ready,
    staleTime: LIST_STALE_MS,
    placeholderData: keepPreviousData,
  })
}

/** Queries the contests that use outcomes of this game or are played on it. */
export function useEngagementsOnGame(gameType: ContestType, gameId: string) {
  const { ready } = useApi()
  return useQuery({
    queryKey: engagementKeys.onGame(gameType, gameId),
    queryFn: () => getEngagementsForContest(gameType, gameId, MAX_ON_GAME_PAGE),
    select: answer => answer.engagements ?? [],
    enabled: ready && gameId !== '',
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export function useMyEngagements(
  state: 'active' | 'history' = 'active',
  types?: EngagementType[],
  enabled = true,
) {
  return useAccountQuery({
    queryKey: engagementKeys.me(state, types),
    queryFn: () => getMyEngagements(state, types),
    select: answer => answer.engagements ?? [],
    enabled,
    staleTime: 15_000,
  })
}

export function useEngagementInvites() {
  return useAccountQuery({
    queryKey: engagementKeys.invites,
    queryFn: getMyEngagementInvites,
    select: answer => answer.invites ?? [],
    staleTime: 15_000,
  })
}

/** Queries one contest, with the details of its type. */
export function useEngagement(key: string) {
  const { ready } = useApi()
  return useQuery({
    queryKey: useViewerKey(engagementKeys.detail(key)),
    queryFn: () => getEngagement(key),
    enabled: ready && key !== '',
    // Signing in changes the query key. With the previous data, the page stays mounted and keeps what the
    // player has entered.
    placeholderData: before => (before?.engagement?.engagement_key === key ? before : undefined),
    ...RECORD_QUERY_OPTIONS,
  })
}

const FIRST_PAGE_SIZE = 50

/**
 * Queries the top of the leaderboard. The next page is a longer list that replaces the first one, because
 * places change too often to join separate pages.
 */
export function useEngagementLeaderboard(key: string, enabled = true) {
  const { ready } = useApi()
  return useInfiniteQuery({
    queryKey: useViewerKey(engagementKeys.leaderboard(key)),
    queryFn: ({ pageParam }) => getEngagementLeaderboard(key, { limit: pageParam }),
    initialPageParam: FIRST_PAGE_SIZE,
    getNextPageParam: ({ rows = [] }, _pages, limit) =>
      rows.length < limit ? undefined : limit * 2,
    maxPages: 1,
    select: ({ pages }) => pages[0] ?? {},
    enabled: enabled && ready && key !== '',
    ...SHORT_STALE_TIME,
  })
}

export function useMyPicks(key: string) {
  return useAccountQuery({
    queryKey: engagementKeys.picks(key),
    queryFn: () => getMyCompetitionPicks(key),
    enabled: key !== '',
    ...SHORT_STALE_TIME,
  })
}

/** Queries an entrant's picks, or everyone's. Picks that other players may not see yet are left out. */
export function useFieldPicks(key: string, playerId?: Id, enabled = true) {
  return useAccountQuery({
    queryKey: engagementKeys.field(key, playerId),
    queryFn: () => getFieldPicks(key, playerId),
    enabled: enabled && key !== '',
    // The service refuses this to players who haven't entered, and a retry doesn't change that.
    retry: false,
    ...SHORT_STALE_TIME,
    meta: { silent: true },
  })
}

/**
 * Queries what a stake would return on each outcome of a flash market. While the quote for a new stake loads,
 * the previous quote stays. Its `stake` tells which one it is for.
 */
export function useFlashQuote(flashMarketId?: Id, stake = 0) {
  return useAccountQuery({
    queryKey: ['flash', 'quote', flashMarketId ?? 'none', stake],
    queryFn: async () => ({
      ...(await FlashApi.quoteFlashMarket(flashMarketId ?? '', stake)),
      stake,
    }),
    enabled: flashMarketId !== undefined && stake > 0,
    staleTime: 5_000,
    placeholderData: keepPreviousData,
  })
}

/** Whether the player organises this contest. */
export function useIsAdmin(engagement: EngagementRecord | undefined): boolean {
  const { playerId } = useApi()
  if (engagement?.admin_id === undefined || playerId === undefined) return false
  return String(engagement.admin_id) === playerId
}
