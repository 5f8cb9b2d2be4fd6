import type { Id, SquaresDetail } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { toCents } from '@quorvex/exchange/money'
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
import { digitsOf, idOf, ownerOf, periodLabel } from './board'

/** The squares of one entrant, and what they have won. */
export function SquaresEntrySheet(props: EntrySheetProps<'squares'>) {
  const { detail: contest, playerId, header, visible, onClose } = props
  const { market_type: marketType } = contest.engagement
  const entries = entriesOf(contest.detail, playerId)
  const sum = (amounts: number[]) => toCents(amounts.reduce((total, amount) => total + amount, 0))
  const spent = sum(entries.map(({ paid }) => paid))
  const won = sum(entries.flatMap(({ wins }) => wins.map(({ payout }) => payout)))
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
                {wins.length === 0 && <Text color="textSecondary">Still live</Text>}
              </VStack>
              <Text variant="num">{money(paid, marketType)}</Text>
            </HStack>
          </Card>
        ))}
      </VStack>
    </Sheet>
  )
}

function entriesOf({ squares = [], results = [], digits_assigned }: SquaresDetail, playerId: Id) {
  return squares
    .filter(square => ownerOf(square) === String(playerId))
    .map(square => ({
      id: idOf(square),
      digits: digits_assigned ? digitsOf(square) : '—',
      paid: Number(square.purchase_price ?? 0),
      wins: results
        .filter(({ square_v2_id }) => String(square_v2_id ?? '') === idOf(square))
        .map(result => ({ label: periodLabel(result), payout: Number(result.payout) || 0 })),
    }))
}
