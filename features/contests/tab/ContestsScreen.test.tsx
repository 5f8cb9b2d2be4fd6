/*
 * Walks through Discover with a faked API whose two pages overlap, to check that "Show more" adds
 * the second page without repeating a contest.
 */
import type { DiscoverOptions } from '@quorvex/api'
import { render, screen } from '@testing-library/react-native'
import { ContestPage, press } from '../testing'
import { ContestsScreen } from './ContestsScreen'

/**
 * The key depends on the id alone, so contest 2 is recognisably the same contest on both pages.
 */
const mockContest = (id: number) => ({
  engagement_key: `flash:${id}`,
  engagement_type: 'flash',
  title: `Question ${id}`,
  status: 'open',
})
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getMyEngagements: async () => ({ engagements: [] }),
  getMyEngagementInvites: async () => ({ invites: [] }),
  // One that closed between the pages has moved the others up.
  discoverEngagements: async (_scope: string, { types, cursor }: DiscoverOptions) => {
    // Until the Flash filter is chosen, Discover is empty, so the questions can only come from the
    // filtered request.
    if (!types?.includes('flash')) return { engagements: [] }
    return cursor
      ? { engagements: [2, 3].map(mockContest), next_cursor: null }
      : { engagements: [1, 2].map(mockContest), next_cursor: 'next' }
  },
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: true, authenticated: true, playerId: '7' }),
}))

test('more contests than one answer holds are shown step by step, none of them twice', async () => {
  render(<ContestsScreen />, { wrapper: ContestPage })
  await press('Discover')
  await press('Flash')
  expect(await screen.findByText('Question 2')).toBeOnTheScreen()
  expect(screen.queryByText('Question 3')).toBeNull()
  await press('Show more')
  expect(await screen.findByText('Question 3')).toBeOnTheScreen()
  // The pages hold 1, 2 and 2, 3. Joined as they are they would give four titles, so three proves
  // that the second 2 was dropped.
  expect(screen.getAllByText(/^Question/)).toHaveLength(3)
  // The second page has a null next_cursor, so there is nothing more to ask for.
  expect(screen.queryByText('Show more')).toBeNull()
})
