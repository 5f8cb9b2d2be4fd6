import type { EngagementDetail } from '@quorvex/api'
import { ThemeProvider } from '@quorvex/ui'
import { render, screen } from '@testing-library/react-native'
import { CalcuttaAuction } from './CalcuttaAuction'

jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ playerId: 7 }) }))
jest.mock('./useAuctionNews', () => ({ useAuctionNews: () => {} }))

test.each([
  ['never paid any in', 9, /Rejoin with an opening deposit/],
  ['leads with all of it', 7, /in your leading bids/],
])('without escrow, a player who %s is told why', (_who, winning_player_id, reason) => {
  const auction: EngagementDetail<'calcutta'> = {
    engagement: {
      engagement_key: 'calcutta:1',
      engagement_type: 'calcutta',
      status: 'open',
      title: 'Auction',
    },
    detail: {
      auction_status: 'in_progress',
      items: [
        { calcutta_auction_item_id: 1, status: 'active', winning_player_id, current_bid: 50 },
      ],
    },
  }
  render(<CalcuttaAuction detail={auction} canPlay />, { wrapper: ThemeProvider })
  expect(screen.getByText(reason)).toBeOnTheScreen()
})
