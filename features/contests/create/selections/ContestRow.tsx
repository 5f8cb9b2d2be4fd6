/*
 * Shows one contest as a row that opens to its markets, with a badge for the outcomes already
 * picked. The parent owns the expanded state; the row only reports presses through onToggle. The
 * picks are read from the choosing object, so the badge follows changes made inside the opened
 * markets.
 */
import type { BoardContest, TradedLine } from '@quorvex/api'
import { counted } from '@quorvex/exchange/engagements'
import { Badge, Box, HStack, Icon, ListRow, VStack } from '@quorvex/ui'
import { type Choosing, chosenAmong } from './choosing'
import { marketContracts, offerableMarkets } from './contracts'
import { MarketPicker } from './MarketPicker'

type ContestRowProps = {
  contest: BoardContest
  expanded: boolean
  onToggle: () => void
  traded?: TradedLine[]
  choosing: Choosing
}

/** A season-long contest, with its markets inside. */
export function ContestRow({ contest, expanded, onToggle, traded, choosing }: ContestRowProps) {
  const markets = offerableMarkets(contest)
  // Built even while the row is closed, because the badge needs the number of picks among all the
  // markets, not just those on screen.
  const drafts = markets.flatMap(market =>
    marketContracts(contest, market, choosing.getDef, traded),
  )
  const pickedCount = chosenAmong(drafts, choosing)
  return (
    <VStack gap="sm">
      <ListRow
        testID={`picker-contest-${contest.contest_id}`}
        title={contest.title ?? ''}
        subtitle={contest.parent?.title ?? 'Futures'}
        meta={counted(markets.length, 'market')}
        onPress={onToggle}
        trailing={
          <HStack gap="sm">
            {pickedCount > 0 && <Badge label={`${pickedCount} picked`} tone="primary" />}
            <Icon
              name={expanded ? 'chevron-down' : 'chevron-right'}
              size={16}
              color="textTertiary"
            />
          </HStack>
        }
      />
      {expanded && (
        <Box paddingX="md" paddingY="sm">
          <MarketPicker contest={contest} traded={traded} choosing={choosing} />
        </Box>
      )}
    </VStack>
  )
}
