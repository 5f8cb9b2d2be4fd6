import type { BracketDetail, EngagementDetail } from '@quorvex/api'
import { render, screen } from '@testing-library/react-native'
import { ContestPage, press } from '../../testing'
import { BracketPlay } from './BracketPlay'

const mockSent = jest.fn()
let mockPlayerId: string | undefined = '7'
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  enterBracketCompetition: async (id: string) => {
    mockSent('enter', id)
    return { entry_id: 6 }
  },
  saveBracketPicks: async () => {
    throw new (jest.requireActual('@quorvex/api').RefusedError)('Please sign in again.', {
      status: 401,
    })
  },
  withdrawBracketEntry: async (id: string) => mockSent('withdraw', id),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: mockPlayerId }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  MoneyGate: jest.requireActual('../../testing').OpenGate,
}))
jest.mock('@quorvex/frame', () => ({
  ...jest.requireActual('@quorvex/frame'),
  useAskToLeave: () => undefined,
}))

const games = [1, 2].map(id => ({
  round_event_id: id,
  event_number: id,
  bracket_round_id: 1,
  home_side_id: `home ${id}`,
  away_side_id: `away ${id}`,
}))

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

test('unsaved picks outlast their page, and go when they are discarded', async () => {
  const { unmount } = render(play({ my_entries: [one] }), { wrapper: ContestPage })
  await press('bracket-1-away')
  expect(screen.getByText('1 unsaved')).toBeOnTheScreen()
  unmount()
  render(play({ my_entries: [one] }), { wrapper: ContestPage })
  expect(screen.getByText('1 unsaved')).toBeOnTheScreen()
  await press('Discard')
  expect(screen.queryByText('1 unsaved')).toBeNull()
})

test('picks that are still to be saved wait for their player, who signs in again', async () => {
  const { rerender } = render(play({ my_entries: [one] }), { wrapper: ContestPage })
  for (const game of [1, 2]) await press(`bracket-${game}-away`)
  await press('bracket-save')
  mockPlayerId = undefined
  rerender(play({}))
  expect(screen.queryByText('2 unsaved')).toBeNull()
  mockPlayerId = '7'
  rerender(play({ my_entries: [one] }))
  expect(screen.getByText('2 unsaved')).toBeOnTheScreen()
  await press('Discard')
})

test('unsaved picks stay in sight while the player looks at another bracket', async () => {
  const both = { my_entries: [one, two] }
  const { rerender } = render(play(both), { wrapper: ContestPage })
  await press('Bracket 2')
  await press('bracket-1-away')
  await press('Bracket 1')
  expect(screen.getByText('1 pick in Bracket 2')).toBeOnTheScreen()
  rerender(play({ ...both, picks_open: false }))
  expect(screen.getByText(/Not part of Bracket 2:$/)).toBeOnTheScreen()
  rerender(play(both))
  await press('Discard')
  expect(screen.queryByText('Save picks')).toBeNull()
})

test('another bracket is paid for, picked on its own, and withdrawn only when that is meant', async () => {
  const { rerender } = render(play({ my_entries: [one] }), { wrapper: ContestPage })
  expect(screen.getByText('2 / 2')).toBeOnTheScreen()
  await press('bracket-enter')
  await press('Pay $20.00, for 20')
  expect(mockSent.mock.calls).toEqual([['enter', '8']])

  rerender(play({ my_entries: [one, two] }))
  expect(screen.getByText('0 / 2')).toBeOnTheScreen()
  await press('Withdraw')
  expect(
    screen.getByText('All its picks are gone with it. What you paid for it comes back.'),
  ).toBeOnTheScreen()
  expect(mockSent).toHaveBeenCalledTimes(1)
  await press('Withdraw')
  expect(mockSent).toHaveBeenLastCalledWith('withdraw', 6)
  rerender(play({ my_entries: [one] }))
  expect(screen.getByText('2 / 2')).toBeOnTheScreen()
})

test('a game that is over tells what came of its pick', () => {
  const closed = (id: number, result_ind: 'win' | 'lose') => ({
    round_event_id: id,
    pick_side_id: `home ${id}`,
    status: 'closed' as const,
    result_ind,
  })
  const my_picks = { 5: [closed(1, 'win'), closed(2, 'lose')] }
  render(play({ my_entries: [one], picks_open: false, my_picks }), { wrapper: ContestPage })
  expect(screen.getAllByText('Missed')).toHaveLength(1)
})
