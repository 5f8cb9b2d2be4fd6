/*
 * Guards the case in which a team is selected and a search then hides the chips that could
 * deselect it. AthleteRow is mocked to record names, so the calls tell which athletes the block
 * lets through.
 */
import type { BoardCell, PlayerPropRow } from '@quorvex/exchange/games'
import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render } from '@testing-library/react-native'
import { PlayerMarketBlock } from './PlayerMarketBlock'

const mockNames = jest.fn()
jest.mock('./AthleteRow', () => ({
  AthleteRow: ({ athlete }: { athlete: PlayerPropRow }) => {
    mockNames(athlete.name)
    return null
  },
}))

test('a search ignores the selected team if it finds too few athletes to show the team filter', () => {
  // Holds just the fields that the block itself reads, for its total and for finding offers.
  const cell = { available: 0, liquid: false } as BoardCell
  // Ten athletes and two teams are just enough for the chips to appear.
  const athletes = Array.from({ length: 10 }, (_, place) => ({
    athleteId: String(place),
    name: `Player ${place}`,
    teamId: place < 5 ? '1' : '2',
    over: cell,
    under: cell,
  })) as PlayerPropRow[]
  const block = (found: PlayerPropRow[]) => (
    <PlayerMarketBlock
      label="Points"
      athletes={found}
      teams={[
        { id: '1', abbr: 'Owls' },
        { id: '2', abbr: 'Kites' },
      ]}
      forceExpanded
      onSelect={() => undefined}
    />
  )
  const screen = render(block(athletes), { wrapper: ThemeProvider })
  fireEvent.press(screen.getByText('Owls'))
  mockNames.mockClear()
  // Leaves Player 7, who belongs to team 2. If the selection of team 1 still applied, no row would
  // render.
  screen.rerender(block(athletes.slice(7, 8)))
  expect(mockNames.mock.calls).toEqual([['Player 7']])
})
