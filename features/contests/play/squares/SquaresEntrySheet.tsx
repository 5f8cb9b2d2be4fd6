/*
 * Shows what one entrant holds on a board, what they paid for it and what they have won. The held
 * squares and the winnings are selected separately from the same contest detail, then joined by
 * square id for the cards. The total won can therefore exceed what the cards show: a win on a
 * square that was sold later counts in the total but has no card.
 */
import type { Id, SquaresDetail } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { roundToCents } from '@quorvex/exchange/money'
import {
  Badge,
  Card,
  EmptyState,
  HStack,
  Sheet,
  StatRow,
  StatTile,
  Text,
  VStack,
} from '@quorvex/ui'
import type { EntrySheetProps } from '../playProps'
import { formatDigits, idOf, idToString, isActiveContest, ownerOf, periodLabel } from './board'

/** The squares of one entrant, and what they have won. */
export function SquaresEntrySheet(props: EntrySheetProps<'squares'>) {
  const { detail: contest, playerId, header, visible, onClose } = props
  const { market_type: marketType } = contest.engagement
  const isPlayed = isActiveContest(contest.engagement)
  const entries = entriesOf(contest.detail, playerId)
  // Rounds once, after adding, which removes floating-point remainders such as that of 0.1 + 0.2.
  // An empty list gives 0, which hides the WON tile.
  const sum = (amounts: number[]) =>
    roundToCents(amounts.reduce((total, amount) => total + amount, 0))
  const spent = sum(entries.map(({ paid }) => paid))
  // Includes squares that the entrant has sold since.
  const won = sum(winsOf(contest.detail, playerId).map(({ payout }) => payout))
  return (
    <Sheet visible={visible} onClose={onClose} title={header.name || 'Squares'}>
      <VStack gap="lg">
        <HStack gap="lg">
          {header.place !== undefined && <Badge label={`#${header.place}`} />}
          <StatRow style={{ flex: 1 }}>
            <StatTile label={header.scoreLabel.toUpperCase()} value={header.score} />
            <StatTile label="SQUARES" value={entries.length} />
            <StatTile label="SPENT" value={money(spent, marketType)} />
            {won > 0 && <StatTile label="WON" value={money(won, marketType)} tone="positive" />}
          </StatRow>
        </HStack>
        {entries.length === 0 && (
          <EmptyState
            icon="layout-grid"
            title="No squares"
            description="This entrant does not hold a square on this board."
          />
        )}
        {entries.map(({ id, digits, wins, paid }) => (
          <Card key={id} padding="md">
            <HStack gap="md">
              <Text variant="num">{digits}</Text>
              <VStack gap="none" flex={1}>
                {wins.map(({ label, payout }, index) => (
                  <Text key={index} color="positive">
                    {`${label} · ${money(payout, marketType)}`}
                  </Text>
                ))}
                {wins.length === 0 && isPlayed && <Text color="textSecondary">Still live</Text>}
              </VStack>
              <Text variant="num">{money(paid, marketType)}</Text>
            </HStack>
          </Card>
        ))}
      </VStack>
    </Sheet>
  )
}

/**
 * Picks each square's wins from those of this player, so a period won by an earlier owner doesn't
 * appear on the new owner's card. For a square bought for 5 and later traded at 12, the present
 * owner is shown as having paid 12. A square with no recorded price counts as 0.
 */
function entriesOf(detail: SquaresDetail, playerId: Id) {
  const wins = winsOf(detail, playerId)
  return (detail.squares ?? [])
    .filter(square => ownerOf(square) === String(playerId))
    .map(square => ({
      id: idOf(square),
      digits: detail.digits_assigned ? formatDigits(square) : '—',
      // The owner is the latest buyer, so the last trade's price is what they paid.
      paid: square.last_trade_price ?? square.purchase_price ?? 0,
      wins: wins.filter(({ squareId }) => squareId === idOf(square)),
    }))
}

/** Winnings belong to the player who held the square at the end of the period. */
function winsOf({ results = [] }: SquaresDetail, playerId: Id) {
  // Ids are compared as strings, so a player id matches whether it arrives as a number or as text.
  // A result without a payout counts as 0.
  return results
    .filter(({ winner_player_id }) => idToString(winner_player_id) === String(playerId))
    .map(result => ({
      squareId: idToString(result.square_v2_id),
      label: periodLabel(result),
      payout: result.payout ?? 0,
    }))
}
