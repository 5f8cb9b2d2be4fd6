/*
 * Renders BracketPlay for one contest, presses its controls and checks both the screen and the
 * writes that were sent. The write functions are mocked to report to mockSent, which all tests
 * here share. Nothing refetches, so a test passes new contest data through rerender where the app
 * would receive it from the server.
 */
import type { BracketDetail, EngagementDetail } from '@quorvex/api'
import { render, screen } from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../../testing'
import { BracketPlay } from './BracketPlay'

/**
 * The name has to begin with "mock": Jest lifts jest.mock calls above the declarations and lets
 * their factories refer only to outer variables named that way.
 */
const mockSent = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  enterBracketCompetition: async (id: string) => {
    mockSent('enter', id)
  },
  // Every save is refused with a 401, so that a test can see what becomes of picks that the server
  // didn't take.
  saveBracketPicks: async (...args: unknown[]) => {
    mockSent('save', ...args)
    throw new (jest.requireActual('@quorvex/api').RefusedError)('Please sign in again.', {
      status: 401,
    })
  },
  withdrawBracketEntry: async (id: string) => mockSent('withdraw', id),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  MoneyGate: jest.requireActual('@quorvex/exchange/gate/mocks').MockMoneyGate,
}))

/**
 * Two games in a single round, so a complete bracket reads "2 / 2" and no side depends on an
 * earlier pick.
 */
const games = [1, 2].map(id => ({
  round_event_id: id,
  event_number: id,
  bracket_round_id: 1,
  home_side_id: `home ${id}`,
  away_side_id: `away ${id}`,
}))

/**
 * Entry 5 starts with the home side saved in both games and entry 6 with nothing. The given detail
 * is spread last, so a test can replace any of these defaults.
 */
const bracket = (detail: BracketDetail): EngagementDetail<'bracket'> => ({
  engagement: {
    engagement_key: 'bracket:8',
    engagement_id: 8,
    engagement_type: 'bracket',
    title: 'Cup',
    status: 'open',
    entry_cost: 20,
  },
  detail: {
    bracket_rounds: [{ bracket_round_id: 1, round_number: 1 }],
    round_events: games,
    picks_open: true,
    max_entries_per_player: 2,
    my_picks: { 5: games.map(game => ({ ...game, pick_side_id: game.home_side_id })) },
    ...detail,
  },
})

const play = (detail: BracketDetail) => <BracketPlay detail={bracket(detail)} canPlay />
const [one, two] = [{ entry_id: 5 }, { entry_id: 6 }]

// Pressing the home side of game 1 repeats the pick already saved for it, yet the save is expected
// to carry both games and the bar to count 2 picks.
test('picks stay unsaved after a refusal, and are discarded when another bracket is selected', async () => {
  render(play({ my_entries: [one, two] }), { wrapper: ContestPageWrapper })
  await press('bracket-1-home')
  await press('bracket-2-away')
  await press('bracket-save')
  expect(mockSent).toHaveBeenLastCalledWith('save', '5', [
    { round_event_id: '1', pick_side_id: 'home 1' },
    { round_event_id: '2', pick_side_id: 'away 2' },
  ])
  expect(await screen.findByText('Please sign in again.')).toBeOnTheScreen()
  expect(screen.getByText('2 picks')).toBeOnTheScreen()
  await press('Bracket 2')
  expect(screen.queryByText('Save picks')).toBeNull()
  await press('bracket-1-home')
  await press('Discard')
  expect(screen.queryByText('Save picks')).toBeNull()
})

test('picks that were not saved before the lock are marked as not saved', async () => {
  const { rerender } = render(play({ my_entries: [one] }), { wrapper: ContestPageWrapper })
  await press('bracket-1-home')
  // Only picks_open changes, and the mounted component keeps the unsaved pick through the lock.
  rerender(play({ my_entries: [one], picks_open: false }))
  expect(screen.getByText('Picks are locked: not saved')).toBeOnTheScreen()
  expect(screen.queryByText('Save picks')).toBeNull()
})

test('another bracket costs the entry price, has its own picks, and can be withdrawn with one press', async () => {
  // The whole list of calls is compared below, so calls left over from an earlier test would make
  // it fail.
  mockSent.mockClear()
  const { rerender } = render(play({ my_entries: [one] }), { wrapper: ContestPageWrapper })
  expect(screen.getByText('2 / 2')).toBeOnTheScreen()
  await press('bracket-enter')
  await press('Pay $20.00, for 20')
  expect(mockSent.mock.calls).toEqual([['enter', '8']])

  rerender(play({ my_entries: [one, two] }))
  await press('Bracket 2')
  expect(screen.getByText('0 / 2')).toBeOnTheScreen()
  await press('Withdraw')
  expect(mockSent).toHaveBeenLastCalledWith('withdraw', 6)
  // With entry 6 gone, the selection has to fall back to entry 5 and its two saved picks.
  rerender(play({ my_entries: [one] }))
  expect(screen.getByText('2 / 2')).toBeOnTheScreen()
})

test('when the contest is full, the button for another bracket is disabled but keeps its place', () => {
  const contest = bracket({ my_entries: [one] })
  // The player has 1 of 2 allowed brackets, so the button is still rendered. Only the full
  // contest, 2 participants for a capacity of 2, disables it.
  const engagement = { ...contest.engagement, capacity: 2, participant_count: 2 }
  render(<BracketPlay detail={{ ...contest, engagement }} canPlay />, {
    wrapper: ContestPageWrapper,
  })
  expect(screen.getByTestId('bracket-enter')).toBeDisabled()
})

test('a finished game shows the result of its pick', () => {
  const closed = (id: number, result_ind: 'win' | 'lose') => ({
    round_event_id: id,
    pick_side_id: `home ${id}`,
    status: 'closed' as const,
    result_ind,
  })
  // The win shows a badge with its points and only the loss reads "Missed", hence exactly one
  // match.
  const my_picks = { 5: [closed(1, 'win'), closed(2, 'lose')] }
  render(play({ my_entries: [one], picks_open: false, my_picks }), { wrapper: ContestPageWrapper })
  expect(screen.getAllByText('Missed')).toHaveLength(1)
})
