/*
 * Lays out an auction: a summary with the player's escrow, the auction's state and the pot, then a
 * row per item. It derives the bid terms and the escrow once for all rows, and for each item
 * whether the player leads and may bid. The rows keep the state of their own bids, so nothing is
 * stored here.
 */
import type { CalcuttaItem } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { useApi } from '@quorvex/frame/session'
import { Badge, Card, EmptyState, StatRow, StatTile, Text, VStack } from '@quorvex/ui'
import type { PlayProps } from '../playProps'
import { AuctionItem } from './AuctionItem'

/**
 * The highest bidder owns an item, such as a team, and is paid according to
 * how far it gets in its tournament.
 */
export function CalcuttaAuction({ detail: contest, canPlay }: PlayProps<'calcutta'>) {
  const { engagement, detail } = contest
  const { items = [], auction_status: status, min_bid = 1, bid_increment = 1 } = detail
  const { playerId } = useApi()
  const isLive = status === 'in_progress'

  // Has to stay below `useApi`, because React needs the same hooks in every render.
  if (items.length === 0) {
    return (
      <EmptyState
        icon="calcutta"
        title="No items yet"
        description="The organizer hasn't added anything to auction."
      />
    )
  }
  // A player without an entry counts as having 0. That brings up the warning in a live auction but
  // doesn't disable the rows, since `canBidOn` ignores the escrow.
  const escrow = engagement.my_entry?.entry_detail?.escrow_balance ?? 0
  const terms = { minBid: min_bid, increment: bid_increment }
  // Without the check for undefined, an unknown player would lead every item that has no bidder,
  // because both ids become the string “undefined”.
  const isLeading = ({ winning_player_id: holder }: CalcuttaItem) =>
    playerId !== undefined && String(holder) === String(playerId)
  // The `status` here is the item's and hides the auction's, which is already covered by `isLive`.
  // An item that isn't active can't be opened even while the auction runs.
  const canBidOn = ({ status }: CalcuttaItem) => canPlay && isLive && status === 'active'
  return (
    <VStack gap="lg">
      <Card>
        <StatRow>
          <StatTile
            label="Your escrow"
            value={money(escrow)}
            tone={escrow <= 0 ? 'negative' : 'neutral'}
          />
          <VStack gap="xs">
            <Text variant="caption" color="textSecondary">
              Auction
            </Text>
            {isLive ? (
              <Badge label="Live" tone="positive" />
            ) : (
              <Badge label={status ? 'Not started' : 'Closed'} />
            )}
          </VStack>
          <StatTile label="Pot" value={money(engagement.prize_pool ?? 0)} />
        </StatRow>
      </Card>
      {isLive && escrow <= 0 && (
        <Text color="warning">
          Bids are paid from escrow, not your wallet. Rejoin with an opening deposit, or ask the
          organizer to enable deposits, before bidding.
        </Text>
      )}
      <VStack gap="sm">
        {items.map(item => (
          <AuctionItem
            key={String(item.calcutta_auction_item_id)}
            contest={engagement}
            item={item}
            terms={terms}
            escrow={escrow}
            isLeading={isLeading(item)}
            canBid={canBidOn(item)}
          />
        ))}
      </VStack>
    </VStack>
  )
}
