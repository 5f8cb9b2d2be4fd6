/*
 * Lists the positions that settled on one day, in a layout that follows the measured width of the
 * container. From 680 up, the table has all five columns, from 400 up it drops the cost and the
 * returned amount, and below that each row becomes a SettledCard. Table and cards share the cells
 * for names, result and profit, and both link to settledPage, so a position reads and behaves the
 * same in either layout.
 */
import { RESULT_LABELS, type SettledResult, type SettledRow } from '@quorvex/exchange/holdings'
import {
  Badge,
  type BadgeProps,
  Card,
  type Currency,
  HStack,
  Icon,
  MoneyText,
  Table,
  type TableColumn,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { useState } from 'react'
import { View } from 'react-native'
import { settledPage } from '../orderPage'
import type { SettledDay } from './settled'
import type { NamesOf, RowNames } from './useRowNames'

type SettledTableProps = { day: SettledDay; namesOf: NamesOf; currency: Currency }

/** Narrower tables leave out the cost and the returned amount. */
const MIN_WIDTH_FOR_AMOUNTS = 680
/** Below this width, each row is shown as a card. */
const MIN_TABLE_WIDTH = 400

/** The positions that settled on one day, as a table or, if there isn't enough space, as cards. */
export function SettledTable({ day, namesOf, currency }: SettledTableProps) {
  const { isDesktopFull } = useBreakpoint()
  // A first guess until onLayout reports the real width. Desktops start with all columns. Other
  // devices start at exactly 400, which is not below the limit for cards, so they begin with the
  // narrow table.
  const [width, setWidth] = useState(isDesktopFull ? MIN_WIDTH_FOR_AMOUNTS : MIN_TABLE_WIDTH)
  const amounts: TableColumn<SettledRow>[] = [
    {
      key: 'cost',
      label: 'Cost',
      width: 96,
      align: 'right',
      render: ({ cost }) => <MoneyText amount={cost} currency={currency} />,
    },
    {
      key: 'returned',
      label: 'Returned',
      width: 96,
      align: 'right',
      render: ({ returned }) => <MoneyText amount={returned} currency={currency} />,
    },
  ]
  // The amounts go between the result and the profit, so the profit stays the last column at each
  // width. At a width of 500 the columns are position, result and P&L.
  const columns: TableColumn<SettledRow>[] = [
    {
      key: 'position',
      label: 'Position',
      flex: 3,
      render: row => <Names row={row} names={namesOf(row)} />,
    },
    { key: 'result', label: 'Result', width: 80, render: row => <ResultBadge {...row} /> },
    ...(width < MIN_WIDTH_FOR_AMOUNTS ? [] : amounts),
    {
      key: 'pnl',
      label: 'P&L',
      width: 104,
      align: 'right',
      render: row => <Pnl row={row} currency={currency} />,
    },
  ]
  // The width is that of this container, not of the window, so the layout also adapts when the
  // table sits in a narrow column. The key on the table makes React mount a new one for another
  // day, which drops any state that belonged to the previous day. The context hash identifies a
  // row, so it must be unique within the day.
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <Table
        key={day.key}
        columns={columns}
        rows={day.rows}
        keyExtractor={({ entry }) => entry.order_context_hash}
        asCards={width < MIN_TABLE_WIDTH}
        renderCard={row => <SettledCard row={row} names={namesOf(row)} currency={currency} />}
        href={settledPage}
        chevron
      />
    </View>
  )
}

type SettledCardProps = { row: SettledRow; names: RowNames; currency: Currency }

/**
 * Unlike the narrow table, the card does show the cost and the returned amount, because they have
 * a line of their own here.
 */
export function SettledCard({ row, names, currency }: SettledCardProps) {
  return (
    <Card gap="md" href={settledPage(row)}>
      <HStack align="flex-start">
        <Names row={row} names={names} />
        <ResultBadge {...row} />
      </HStack>
      <HStack justify="space-between" align="flex-end">
        <HStack gap="lg">
          <Amount label="Cost" amount={row.cost} currency={currency} />
          <Amount label="Returned" amount={row.returned} currency={currency} />
        </HStack>
        <Pnl row={row} currency={currency} />
      </HStack>
    </Card>
  )
}

type NamesProps = { row: SettledRow; names: RowNames }

/**
 * The minimum width of 0 lets the column shrink below the width of its text, so that long names
 * wrap or are cut off instead of pushing the badge aside. The line about the opponent appears only
 * if there is a name for one.
 */
function Names({ row, names: { contest, opponent } }: NamesProps) {
  return (
    <VStack gap="none" style={{ flex: 1, minWidth: 0, maxWidth: '100%' }}>
      <Text variant="bodyMedium">{row.entry.title}</Text>
      <Text variant="caption" color="textSecondary" numberOfLines={2}>
        {contest}
      </Text>
      {opponent && (
        <HStack gap="xs">
          <Icon name="users" size={12} color="info" />
          <Text variant="caption" color="info" numberOfLines={1} style={{ flexShrink: 1 }}>
            {`Head-to-head vs ${opponent}`}
          </Text>
        </HStack>
      )}
    </VStack>
  )
}

/**
 * The Record type demands a tone for each result, so a new kind of SettledResult won't compile
 * until it has one here.
 */
const RESULT_TONES: Record<SettledResult, BadgeProps['tone']> = {
  won: 'positive',
  lost: 'negative',
  push: 'neutral',
  sold: 'info',
}

function ResultBadge({ result }: Pick<SettledRow, 'result'>) {
  return <Badge size="sm" label={RESULT_LABELS[result]} tone={RESULT_TONES[result]} />
}

/**
 * Coloured and signed by the result, in contrast to Amount, which shows plain figures.
 */
function Pnl({ row, currency }: { row: SettledRow; currency: Currency }) {
  return <MoneyText amount={row.pnl} currency={currency} tone="auto" showSign />
}

type AmountProps = { label: string; amount: number; currency: Currency }

function Amount({ label, amount, currency }: AmountProps) {
  return (
    <VStack gap="none">
      <Text variant="caption" color="textSecondary">
        {label}
      </Text>
      <MoneyText amount={amount} currency={currency} size="numSm" />
    </VStack>
  )
}
