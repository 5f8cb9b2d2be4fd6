/*
 * Checks that the summary of the auction is fixed at the moment of closing. One mounted component
 * is taken through three boards, open, closed and later resold, because it keeps the summary in
 * its state.
 */
import type { EngagementDetail } from '@quorvex/api'
import { ThemeProvider } from '@quorvex/ui'
import { render, screen } from '@testing-library/react-native'
import { readBoard } from '../board'
import { AfterAuction } from './AfterAuction'

/**
 * A square's position gives both its id and its first digit, and the second is 5, so the square at
 * 1 reads 1/5. Player 7 is the viewer.
 */
const boardOf = (auction_open: boolean, owners: (number | undefined)[]) => {
  const contest: EngagementDetail<'squares'> = {
    engagement: {
      engagement_key: 'squares:8',
      engagement_type: 'squares',
      title: 'Squares',
      status: auction_open ? 'open' : 'locked',
    },
    detail: {
      auction_open,
      digits_assigned: true,
      squares: owners.map((owner_player_id, place) => ({
        square_v2_id: place,
        owner_player_id,
        score_x: place,
        score_y: 5,
      })),
    },
  }
  return readBoard(contest, { canPlay: true, playerId: 7, offers: [] })
}

test('what was bought at the auction stays so, whoever holds it since', () => {
  const basket = new Map([
    ['0', 2],
    ['1', 2],
  ])
  const after = (auction_open: boolean, owners: (number | undefined)[]) => (
    <ThemeProvider>
      <AfterAuction board={boardOf(auction_open, owners)} basket={basket} />
    </ThemeProvider>
  )
  const { rerender } = render(after(true, [undefined, undefined, 9]))
  rerender(after(false, [7, 9, 9]))
  // The player has sold the first square, and bought the last.
  rerender(after(false, [9, 9, 7]))
  // An exact match, so adding the later purchase, 2/5, would make it fail.
  expect(screen.getByText('You bought 0/5.')).toBeOnTheScreen()
  expect(screen.getByText(/^Not bought: 1\/5\./)).toBeOnTheScreen()
})
