/*
 * Builds the view of an auction that clients read, turning cents into whole units. Winners are
 * brought up to date first, because the eliminated sides are worked out from them.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { visibleId } from '../core/privacy'
import { losersOf, updateWinners } from '../tournament/winners'
import { type Auction, auctionOf, type Item } from './auction'

const STATES = { waiting: 'scheduled', running: 'in_progress', closed: '' }

export function detail(world: World, engagement: Engagement, viewer?: string) {
  const auction = auctionOf(engagement)
  updateWinners(world, auction.tree, auction.winners)
  const eliminated = new Set(losersOf(auction.tree, auction.winners))
  return {
    items: auction.items.map(item => {
      const { highest } = item
      // Stays undefined while nobody has bid, so the item shows no price instead of 0.
      const amount = highest && highest.cents / 100
      return {
        calcutta_auction_item_id: item.item_id,
        item_name: item.name,
        seed: item.seed,
        status: eliminated.has(item.side_id) ? 'eliminated' : statusOf(auction, item),
        current_bid: amount,
        winning_bid_amount: auction.state === 'closed' ? amount : undefined,
        winning_player_id: highest && visibleId(world, engagement, highest.player_id, viewer),
      }
    }),
    min_bid: auction.minBid / 100,
    bid_increment: auction.increment / 100,
    auction_status: STATES[auction.state],
  }
}

/**
 * Elimination is checked before this is called, so a sold side that has lost shows as eliminated.
 * A side without bids is pending again once the auction closes.
 */
function statusOf({ state }: Auction, { highest }: Item): string {
  if (state === 'running') return 'active'
  return state === 'closed' && highest ? 'sold' : 'pending'
}
