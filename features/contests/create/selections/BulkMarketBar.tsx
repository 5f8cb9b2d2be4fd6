/*
 * Offers one row per market that can be added across the listed games, plus a button that removes
 * them all again. The options are worked out on each render from the contests, the market
 * definitions and the traded lines. Nothing is stored here: what counts as added is read from the
 * picker, and each press goes back through it.
 */
import type { BoardContest, TradedLine } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { Badge, Button, Card, Icon, ListRow, Text } from '@quorvex/ui'
import { countSelected, type PickerState, toggleAll } from './pickerState'
import { type BulkMarketOption, bulkMarketOptions } from './selections'

type BulkMarketBarProps = {
  /**
   * Only listed games that are on the board. With 6 of these and a gameCount of 8, the caption
   * says that 6 of the 8 games have markets.
   */
  contests: BoardContest[]
  /**
   * Keyed by the game's id as a string.
   */
  traded: Map<string, TradedLine[]>
  picker: PickerState
  /** The number of games listed below, including those without markets. */
  gameCount: number
}

/** Adds the same market of all listed games at once. */
export function BulkMarketBar({ contests, traded, picker, gameCount }: BulkMarketBarProps) {
  const options = bulkMarketOptions(contests, picker.getDef, traded)
  // Without options the whole card is left out, so no heading stands above an empty list.
  if (options.length === 0) return null
  const all = options.flatMap(({ selections }) => selections)
  return (
    <Card tone="sunken" gap="sm">
      <Text variant="h3">Add a market to every game</Text>
      <Text variant="caption" color="textSecondary">
        {contests.length === gameCount
          ? `Applies to all ${formatCount(gameCount, 'game')} below`
          : `${contests.length} of the ${gameCount} games below have markets`}
      </Text>
      {options.map(option => (
        <BulkOption key={option.marketId} option={option} picker={picker} />
      ))}
      {countSelected(all, picker) > 0 && (
        <Button
          testID="bulk-clear"
          size="sm"
          variant="ghost"
          title={`Remove all ${formatCount(all.length, 'selection')}`}
          onPress={() => picker.onRemove(all.map(selection => selection.order_context_hash))}
        />
      )}
    </Card>
  )
}

function BulkOption({ option, picker }: { option: BulkMarketOption; picker: PickerState }) {
  const { marketId, label, games, selections } = option
  const added = countSelected(selections, picker)
  // With 5 of 8 selections added this is false, and the row offers the other 3. The row counts as
  // selected only at 8 of 8.
  const hasAll = added === selections.length
  return (
    <ListRow
      testID={`bulk-market-${marketId}`}
      title={label}
      subtitle={`${formatCount(games, 'game')} · ${formatCount(selections.length, 'selection')}`}
      meta={
        added > 0 && !hasAll
          ? `${added} already added — tap to add the other ${selections.length - added}`
          : undefined
      }
      selected={hasAll}
      leading={
        <Icon
          name={hasAll ? 'circle-check' : 'plus'}
          size={18}
          color={hasAll ? 'primary' : 'textTertiary'}
        />
      }
      trailing={
        hasAll ? (
          <Badge label="Added" tone="primary" />
        ) : (
          <Text variant="label" color="link">
            Add
          </Text>
        )
      }
      onPress={() => toggleAll(selections, picker)}
    />
  )
}
