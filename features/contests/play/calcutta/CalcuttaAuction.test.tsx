/*
 * Renders the whole auction with a bid call that always refuses, and checks the suggested amounts
 * and where the refusal appears.
 */
import type { EngagementDetail } from '@quorvex/api'
import { fireEvent, render, screen, waitForElementToBeRemoved } from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../../testing'
import { CalcuttaAuction } from './CalcuttaAuction'

jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ playerId: 7 }),
}))
// Replaces only the bid call. The error comes from the actual module, so `instanceof` checks
// elsewhere see the same class.
jest.mock('@quorvex/api', () => {
  const actual = jest.requireActual('@quorvex/api')
  const placeCalcuttaBidV2 = async () => {
    throw new actual.RefusedError('Bid at least $31.00.', { status: 409 })
  }
  return { ...actual, placeCalcuttaBidV2 }
})

test('a bid starts at the lowest leading amount, and its refusal is not shown for other items', async () => {
  // Player 9 leads an item that has a bid, so the viewing player 7 doesn't. Without a bid,
  // `current_bid && 9` is undefined and nobody leads.
  const item = (id: number, current_bid?: number) => ({
    calcutta_auction_item_id: id,
    status: 'active' as const,
    current_bid,
    winning_player_id: current_bid && 9,
  })
  const auction: EngagementDetail<'calcutta'> = {
    engagement: {
      engagement_key: 'calcutta:2',
      engagement_type: 'calcutta',
      status: 'open',
      title: 'Auction',
    },
    detail: { auction_status: 'in_progress', items: [item(1, 30), item(2)] },
  }
  render(<CalcuttaAuction detail={auction} canPlay />, { wrapper: ContestPageWrapper })
  await press('calcutta-item-1')
  // The highest bid of 30 plus the default increment of 1.
  expect(screen.getByTestId('bid-amount')).toHaveDisplayValue('31')
  fireEvent.changeText(screen.getByTestId('bid-amount'), '30.50')
  await press('confirm-bid')
  expect(await screen.findByText('Bid at least $31.00.')).toBeOnTheScreen()
  fireEvent.press(screen.getByRole('button', { name: 'Close' }))
  // The field is still there just after Close. Without the wait, the next queries could find the
  // sheet of the first item.
  await waitForElementToBeRemoved(() => screen.queryByTestId('bid-amount'))
  await press('calcutta-item-2')
  // Nobody has bid on this item, so the default minimum of 1 is suggested.
  expect(screen.getByTestId('bid-amount')).toHaveDisplayValue('1')
  expect(screen.queryByText('Bid at least $31.00.')).toBeNull()
})
