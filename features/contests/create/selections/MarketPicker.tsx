/*
 * Lists markets with their outcomes and lets the organiser add or remove them at three levels:
 * everything, one market or one outcome. All three compare countSelected with the size of their
 * own list and hand that list to toggleAll, so they work alike. No selection is held here; the
 * picker carries it, together with the market definitions and whether odds are shown.
 */
import type { TradedLine } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import { hasLines } from '@quorvex/exchange/games'
import { Badge, Button, HStack, ListRow, Text, VStack } from '@quorvex/ui'
import { countSelected, type PickerState, toggleAll } from './pickerState'
import {
  type ContestSelection,
  formatOdds,
  hasLivePrice,
  lineOf,
  type OfferedMarket,
} from './selections'

type MarketPickerProps = {
  /**
   * Each market comes with the selections already built for it, so this component doesn't decide
   * what is offered.
   */
  markets: OfferedMarket[]
  traded?: TradedLine[]
  picker: PickerState
}

/** The markets of one game, match or tournament, with a button to add or remove each outcome. */
export function MarketPicker({ markets, traded, picker }: MarketPickerProps) {
  const all = markets.flatMap(({ selections }) => selections)
  // With no outcomes this is 0 === 0 and so true, but the button that uses it is hidden in that
  // case.
  const hasAll = countSelected(all, picker) === all.length
  return (
    <VStack gap="lg">
      {all.length > 0 && (
        <HStack gap="sm">
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {formatCount(markets.length, 'market')} · {formatCount(all.length, 'outcome')}
          </Text>
          <Button
            size="sm"
            variant="secondary"
            testID={`picker-contest-all-${all[0]?.contest_id}`}
            title={hasAll ? 'Remove all markets' : 'Add all markets'}
            onPress={() => toggleAll(all, picker)}
          />
        </HStack>
      )}
      {markets.map(({ market, selections }) => (
        <Market
          key={market.market_id}
          market={market}
          selections={selections}
          traded={traded}
          picker={picker}
        />
      ))}
    </VStack>
  )
}

type MarketProps = OfferedMarket & Omit<MarketPickerProps, 'markets'>

/**
 * There is no entry for a basis of 'none', so that value has to be ruled out before the lookup.
 */
const BASIS_BADGES = {
  traded: { label: 'Traded', tone: 'primary' },
  book: { label: 'Book', tone: 'neutral' },
} as const

function Market({ market, selections, traded, picker }: MarketProps) {
  const { getDef, showOdds } = picker
  const { basis } = lineOf(market, getDef, traded)
  const hasAll = countSelected(selections, picker) === selections.length
  // If 2 of 3 outcomes lack a live price, the note says that 2 are not quoted yet; if all 3 do, it
  // speaks of the whole market. Unpriced outcomes can still be added.
  const unpriced = selections.filter(selection => !hasLivePrice(selection)).length
  return (
    <VStack gap="sm" testID={`picker-market-${market.market_id}`}>
      <HStack gap="sm">
        <HStack gap="sm" flex={1}>
          <Text variant="label" style={{ flexShrink: 1 }}>
            {market.description}
          </Text>
          {hasLines(market, getDef(String(market.market_id))) && basis !== 'none' && (
            <Badge size="sm" {...BASIS_BADGES[basis]} />
          )}
        </HStack>
        <Button
          size="sm"
          variant="ghost"
          title={hasAll ? 'Remove all' : 'Add all'}
          onPress={() => toggleAll(selections, picker)}
        />
      </HStack>
      {showOdds && unpriced > 0 && (
        <Text variant="caption" color="textSecondary">
          {unpriced === selections.length
            ? 'No price on this market yet — players will see one once it is quoted.'
            : `${unpriced} of these are not quoted yet.`}
        </Text>
      )}
      {selections.map(selection => (
        <OutcomeRow key={selection.order_context_hash} selection={selection} picker={picker} />
      ))}
    </VStack>
  )
}

function OutcomeRow({ selection, picker }: { selection: ContestSelection; picker: PickerState }) {
  // A list of one lets a single outcome use the same counting and toggling as a whole market.
  const isChosen = countSelected([selection], picker) > 0
  return (
    <ListRow
      title={selection.title}
      selected={isChosen}
      onPress={() => toggleAll([selection], picker)}
      trailing={
        <HStack gap="sm">
          {picker.showOdds && (
            <Text variant="numSm" color="textSecondary">
              {formatOdds(selection)}
            </Text>
          )}
          <Badge label={isChosen ? 'Added' : 'Add'} tone={isChosen ? 'primary' : 'neutral'} />
        </HStack>
      }
    />
  )
}
