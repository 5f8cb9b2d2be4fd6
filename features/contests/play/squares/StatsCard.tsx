/*
 * Sums up a board in one card: squares sold, pot, fee and the state of the auction. Figures such
 * as the pot come ready from the board, while the fee and the closing time are read from the
 * contest detail. The line of text from describeState follows the contest from bidding through the
 * draw to scoring.
 */
import type { EngagementDetail, SquaresDetail } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Card, Countdown, StatRow, StatTile, Text, VStack } from '@quorvex/ui'
import { type Board, ownerOf } from './board'
import { CloseAuction } from './CloseAuction'

type StatsCardProps = { board: Board; contest: EngagementDetail<'squares'> }

/** The state of the auction, the pot, and the organiser's button to end the auction. */
export function StatsCard({ board, contest }: StatsCardProps) {
  const { detail } = contest
  const { squares, ownSquares, pot, totalPayout, minBid, marketType, isOpen, isActive, hasDigits } =
    board
  // Without a count in the detail, the squares that have an owner are counted. With 37 sold of 100
  // the tile reads "37 / 100" and "63 open".
  const sold = detail.squares_sold ?? squares.filter(ownerOf).length
  const { fee_pct = 0, overridden } = detail.fee_preview ?? {}
  // Decides both the payout hint and the fee line. fee_pct is a fraction here, so 0.05 is shown as
  // 5.0%.
  const hasFee = fee_pct > 0
  return (
    <Card gap="md">
      <StatRow>
        <StatTile
          label="Squares sold"
          value={`${sold} / ${squares.length}`}
          hint={`${squares.length - sold} open`}
        />
        <StatTile
          label="Pot"
          value={money(pot, marketType)}
          hint={hasFee ? `${money(totalPayout, marketType)} paid out` : undefined}
        />
        <StatTile label="Yours" value={ownSquares.length} />
        <StatTile label="Min bid" value={minBid > 0 ? money(minBid, marketType) : 'Free'} />
      </StatRow>
      <VStack gap="xs">
        {(isActive || hasDigits) && (
          <Text variant="caption" color="textSecondary">
            {describeState(board, detail)}
          </Text>
        )}
        {isOpen && detail.auction_closes_at && (
          <Countdown
            to={detail.auction_closes_at}
            prefix="Closes in"
            variant="caption"
            color="textSecondary"
          />
        )}
        {hasFee && (
          <Text variant="caption" color="textSecondary">
            {`Fee ${(fee_pct * 100).toFixed(1)}% of the pot${overridden ? ' (set by the organizer)' : ''}.`}
          </Text>
        )}
      </VStack>
      {board.isOrganiser && isOpen && <CloseAuction contest={contest} />}
    </Card>
  )
}

/**
 * Checks isOpen first, because a board can have its digits during the auction and would otherwise
 * be described by its scored periods.
 */
function describeState(
  { isOpen, isSealed, hasDigits, results }: Board,
  detail: SquaresDetail,
): string {
  if (isOpen) {
    return isSealed
      ? 'Silent auction — bids are sealed until it closes, then the highest on each square takes it.'
      : 'Auction open — the high bidder holds each square. Outbid one and they are refunded.'
  }
  if (!hasDigits) return 'Auction closed — waiting on the draw.'
  // Using || rather than ?? lets an empty list of rules fall through to the frequency. With four
  // rules and two results the text is "2 of 4 periods scored."
  const total = detail.payout_rules?.length || detail.payout_frequency || 0
  return `${results.size} of ${total} ${total === 1 ? 'period' : 'periods'} scored.`
}
