/*
 * Renders the privacy control and the group sheet against a mocked API and session. Both tests
 * read what was sent from the shared `mockSent`, and saved privacy rules stay in `mockRules`, so
 * the mocked server remembers a change.
 */
import { render, screen, waitFor } from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../testing'
import { AddToGroupSheet } from './AddToGroupSheet'
import { ContestPrivacyControl } from './ContestPrivacyControl'

const KEY = 'competition:8'

/**
 * Names start with "mock" because Jest moves `jest.mock` above the imports and lets its factories
 * refer only to such outside variables.
 */
const mockRules: object[] = []
const mockSent = jest.fn((..._args: unknown[]) => ({}))
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getEngagementPrivacy: async () => ({ rules: mockRules }),
  setEngagementPrivacy: async (rule: object) => {
    // Storing the rule makes the next `getEngagementPrivacy` return it, which lets the text change
    // to "Hidden here only".
    mockRules.push({ ...rule, engagement_id: 8 })
    return mockSent(rule)
  },
  getMySocialGroups: async () => ({
    groups: [
      { group_id: 1, name: 'Early birds', role: 'admin' },
      { group_id: 2, name: 'Night owls', role: 'owner' },
      { group_id: 3, name: 'Book club', role: 'member' },
    ],
  }),
  // Only group 1 already has the contest, so its button is disabled.
  getGroupEngagements: async (group: number) => ({
    engagements: group === 1 ? [{ engagement_key: 'competition:8' }] : [],
  }),
  attachGroupEngagement: async (...args: unknown[]) => mockSent(...args),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: true, authenticated: true, playerId: '7' }),
}))

test('a player can hide their name in a single contest', async () => {
  const contest = {
    engagement_key: KEY,
    engagement_id: '8',
    engagement_type: 'competition',
  } as const
  render(<ContestPrivacyControl {...contest} />, { wrapper: ContestPageWrapper })
  await screen.findByText(/^Following your default: other entrants/)
  await press('contest-privacy-anon')
  expect(await screen.findByText(/^Hidden here only/)).toBeOnTheScreen()
  const rule = { engagement_key: KEY, engagement_type: 'competition', anonymous: true }
  // This compares the full list of calls, so an earlier test that sends something would break it
  // unless the mock is cleared in between.
  expect(mockSent.mock.calls).toEqual([[rule]])
})

test('a contest can be added to a group that the player leads and that does not have it yet', async () => {
  const onClose = jest.fn()
  render(<AddToGroupSheet engagementKey={KEY} visible onClose={onClose} />, {
    wrapper: ContestPageWrapper,
  })
  expect(await screen.findByRole('button', { name: 'Early birds, already added' })).toBeDisabled()
  // The wait above ensures that the groups have loaded; otherwise this would pass on an empty
  // sheet.
  expect(screen.queryByText('Book club')).toBeNull()
  await press('Night owls')
  expect(mockSent).toHaveBeenLastCalledWith(2, KEY)
  await waitFor(() => expect(onClose).toHaveBeenCalled())
})
