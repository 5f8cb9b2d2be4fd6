/*
 * Checks when closing an auction would leave nothing to play for, and which reason is then given.
 */
import type { EngagementDetail } from '@quorvex/api'
import { whyNothingToPlayFor } from './bids'

/**
 * Each entry in `bidders` becomes one item led by that player, so `['7', '7']` is one player
 * leading two items. The last item has no bid in any case.
 */
const auction = (
  entry_cost: number,
  participant_count: number,
  bidders: string[],
): EngagementDetail<'calcutta'> => ({
  engagement: {
    engagement_key: 'calcutta:1',
    engagement_type: 'calcutta',
    status: 'open',
    title: 'Auction',
    entry_cost,
    participant_count,
  },
  detail: {
    items: [
      ...bidders.map((winning_player_id, calcutta_auction_item_id) => ({
        calcutta_auction_item_id,
        winning_player_id,
        current_bid: 5,
      })),
      { calcutta_auction_item_id: 9 },
    ],
  },
})

test.each([
  ['nobody has bid', auction(5, 3, []), /^Nobody has bid/],
  ['one player came', auction(5, 1, ['7', '7']), /^Only one player/],
  ['one of two bid, and entry was free', auction(0, 2, ['7', '7']), /^Only one player/],
  ['one of two bid, and both paid to enter', auction(5, 2, ['7']), undefined],
  ['two bid', auction(0, 2, ['7', '8']), undefined],
])('closing an auction in which %s', (_what, contest, reason) => {
  // Rows without a pattern expect exactly undefined, because `&&` passes the undefined on.
  expect(whyNothingToPlayFor(contest)).toEqual(reason && expect.stringMatching(reason))
})
