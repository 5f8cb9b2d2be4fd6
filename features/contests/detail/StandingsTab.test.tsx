/*
 * Pages through a long leaderboard with a mocked API, checking at each step which places are
 * visible and that the player's own place is among them.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { ContestPageWrapper } from '../testing'
import { StandingsTab } from './StandingsTab'

/** 130 players. The last one is signed in. */
const mockRows = Array.from({ length: 130 }, (_, index) => ({
  entry_id: index,
  player_id: index,
  place: index + 1,
  score: 0,
  is_self: index === 129,
}))
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  // Cuts the rows at the requested limit but always sends the player's own row separately, so it
  // is available before the list reaches it.
  getEngagementLeaderboard: async (_key: string, { limit }: { limit: number }) => ({
    rows: mockRows.slice(0, limit),
    my_row: mockRows.at(-1),
  }),
  getPlayersByIds: async (ids: string[]) => ({
    players: ids.map(player_id => ({ player_id, username: `player${player_id}` })),
  }),
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  // Player 129 is the last row, at place 130, because places start at 1.
  useApi: () => ({ ready: true, authenticated: true, playerId: '129' }),
}))

test('“Show more” loads further standings, and the player’s own row is always visible', async () => {
  render(<StandingsTab engagementKey="poll:1" compact />, { wrapper: ContestPageWrapper })
  // Each number is the last place loaded so far, so the next one must be absent. All scores are 0
  // and names such as "player8" don't match exactly, so a number found is a place.
  for (const count of [8, 50, 100]) {
    expect(await screen.findByText(`${count}`)).toBeOnTheScreen()
    expect(screen.queryByText(`${count + 1}`)).toBeNull()
    expect(screen.getByText('130')).toBeOnTheScreen()
    fireEvent.press(screen.getByText('Show more'))
  }
  // The whole list is loaded now. Place 130 must appear once, as the player's row is part of the
  // list and no longer needs adding.
  expect(await screen.findByText('129')).toBeOnTheScreen()
  expect(screen.getAllByText('130')).toHaveLength(1)
  expect(screen.queryByText('Show more')).toBeNull()
})
