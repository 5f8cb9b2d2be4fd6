/*
 * Runs `useIsTooLateToLeave` on contests that differ in one reason for staying: a started game, an
 * answered question or a leading bid. The mocked API supplies one pick and the games' states, and
 * each case waits for the hook to settle on its answer.
 */
import type { EngagementDetail, EngagementType } from '@quorvex/api'
import { renderHook, waitFor } from '@testing-library/react-native'
import { ContestPageWrapper } from '../testing'
import { useIsTooLateToLeave } from './useIsTooLateToLeave'

/**
 * Game 2 is still 'scheduled' but its start time is long past, so the clock alone makes it live.
 * Game 3 has the same time, so only its status makes the difference.
 */
const mockEvents: Record<string, object> = {
  1: { status: 'live' },
  2: { status: 'scheduled', scheduled_datetime: '2020-01-01T12:00:00Z' },
  3: { status: 'postponed', scheduled_datetime: '2020-01-01T12:00:00Z' },
}
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  // The hash 'early' ties this pick to the contract in each competition case.
  getMyCompetitionPicks: async () => ({ picks: [{ order_context_hash: 'early' }] }),
  getBulkEvents: async ({ values }: { values: string[] }) => ({
    events: values.map(event_id => ({ event_id, ...mockEvents[event_id] })),
  }),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  // The ID is a string while the bids hold numbers, so the cases also cover that comparison.
  useApi: () => ({ ready: true, authenticated: true, playerId: '7' }),
}))

/**
 * Any type but 'tournament' lets a game under way prevent leaving.
 */
const selection = (order_context_hash: string, event_id: number) => ({
  order_context_hash,
  event_id,
  event_type: 'team',
})

test.each<[string, EngagementType, object, boolean]>([
  [
    'a player with a pick on a live game can’t leave the contest',
    'competition',
    { contracts: [selection('early', 1)] },
    true,
  ],
  [
    'a player with a pick on a game whose start time has passed can’t leave the contest',
    'competition',
    { contracts: [selection('early', 2)] },
    true,
  ],
  [
    'a player with a pick on a postponed game can leave the contest',
    'competition',
    { contracts: [selection('early', 3)] },
    false,
  ],
  [
    'a player who has answered a question can’t leave the contest',
    'poll',
    { my_responses: [{ poll_question_v2_id: 1 }] },
    true,
  ],
  [
    'a player with the highest bid can’t leave the contest',
    'calcutta',
    { items: [{ winning_player_id: 7 }] },
    true,
  ],
  [
    'a player who was outbid can leave the contest',
    'calcutta',
    { items: [{ winning_player_id: 8 }] },
    false,
  ],
])('%s', async (_what, engagement_type, detail, bound) => {
  const engagement = { engagement_key: `${engagement_type}:8`, engagement_type, status: 'open' }
  const contest = { engagement, detail } as unknown as EngagementDetail
  const { result } = renderHook(() => useIsTooLateToLeave(contest), { wrapper: ContestPageWrapper })
  // The picks and games are still loading.
  if (engagement_type === 'competition') expect(result.current).toBeUndefined()
  // `toBe(false)` doesn't accept undefined, so the cases expecting false pass only after loading
  // ends.
  await waitFor(() => expect(result.current).toBe(bound))
})
