/*
 * Draws one match or future as a row that opens to its markets. The markets are worked out once
 * per render and serve the count in the row, the badge and the opened picker, so the three agree.
 */
import type { BoardContest } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { formatStartTime } from '@quorvex/frame/dates'
import { Badge, Box, HStack, Icon, ListRow, VStack } from '@quorvex/ui'
import { MarketPicker } from './MarketPicker'
import { countSelected, type PickerState } from './pickerState'
import { kindOf, marketsWithSelections } from './selections'

type GameRowProps = {
  contest: BoardContest
  expanded: boolean
  onToggle: () => void
  picker: PickerState
}

/** A match or a season-long contest that expands to show its markets. */
export function GameRow({ contest, expanded, onToggle, picker }: GameRowProps) {
  // No traded lines are passed for these contests. The current picks are passed as well, so the
  // markets are built with them in view.
  const markets = marketsWithSelections(contest, picker.getDef, undefined, picker.chosen)
  const selections = markets.flatMap(market => market.selections)
  const pickedCount = countSelected(selections, picker)
  // This is false for anything but a fight, and the filter on the meta line drops it, leaving just
  // the market count without a stray separator.
  const start = kindOf(contest) === 'fight' && formatStartTime(contest.scheduled_datetime)
  return (
    <VStack gap="sm">
      <ListRow
        testID={`picker-contest-${contest.contest_id}`}
        title={contest.title ?? ''}
        subtitle={contest.parent?.title ?? 'Futures'}
        meta={[start, formatCount(markets.length, 'market')].filter(Boolean).join(' · ')}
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
          <MarketPicker markets={markets} picker={picker} />
        </Box>
      )}
    </VStack>
  )
}
