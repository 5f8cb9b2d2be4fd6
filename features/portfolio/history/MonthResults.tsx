/*
 * Shows the totals of a month, or of one selected day, and the notices that stand in for them
 * while loading, after a failure or when nothing settled. MonthResults checks the load status
 * first, then hands either the day's rows or the whole month's rows to Summary. Summary gets its
 * figures from summarize and puts whatever children it receives, here the running chart, at the
 * bottom of the same card. Day titles come from the day key, so the header above a day's positions
 * and the summary of that day read the same.
 */
import type { SettledRow } from '@quorvex/exchange/holdings'
import { parseDayKey } from '@quorvex/frame/dates'
import {
  Button,
  Card,
  type Currency,
  Divider,
  EmptyState,
  formatDate,
  formatMoney,
  HStack,
  Icon,
  MoneyText,
  SectionHeader,
  Skeleton,
  StatRow,
  StatTile,
  Text,
  useBreakpoint,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { monthTitle, startOfMonth } from './months'
import { PnlChart } from './PnlChart'
import { runningSeries, type SettledDay, summarize } from './settled'
import type { useMonthHistory } from './useMonthHistory'

/**
 * The status and the rows follow the types of useMonthHistory, while refetch is typed loosely so
 * that any function returning a promise fits.
 */
type MonthResultsProps = {
  history: Pick<ReturnType<typeof useMonthHistory>, 'status' | 'rows'> & {
    refetch: () => Promise<unknown>
  }
  month: Date
  /**
   * Newest first, because runningSeries reverses the list before it adds up the results.
   */
  days: SettledDay[]
  /**
   * Undefined stands for the whole month. A day narrows the summary to its rows and hides the
   * chart.
   */
  day: SettledDay | undefined
  currency: Currency
  onMonthChange: (month: Date) => void
}

/** The totals of the month, or of the selected day. */
export function MonthResults({
  history,
  month,
  days,
  day,
  currency,
  onMonthChange,
}: MonthResultsProps) {
  // The hook runs before the early returns, since React needs the same hooks in the same order on
  // each render.
  const { isMobile } = useBreakpoint()
  if (history.status === 'loading') return <Skeleton.Box height={150} />
  if (history.status === 'failed') {
    return (
      <EmptyState
        title={`Couldn't load ${monthTitle(month)}`}
        description="Your trades are safe. Check your connection and try again."
        onRetry={history.refetch}
      />
    )
  }
  // The month's totals use history.rows instead of the rows in days, because groupByDay leaves out
  // rows without a settlement date and those still count for the month. The chart needs at least
  // two days.
  return (
    <VStack gap="lg">
      {history.rows.length > 0 && (
        <Summary
          title={day ? dayTitle(day) : monthTitle(month)}
          rows={day?.rows ?? history.rows}
          currency={currency}
        >
          {!isMobile && !day && days.length > 1 && (
            <>
              <Divider />
              <Text variant="label" color="textSecondary">
                Running P&L
              </Text>
              <PnlChart days={runningSeries(days)} currency={currency} />
            </>
          )}
        </Summary>
      )}
      {days.length === 0 && (
        <EmptyState
          icon="clock"
          title={`Nothing settled in ${monthTitle(month)}`}
          description="Positions land here once their contest ends or you sell out of them."
          actionLabel="Previous month"
          onAction={() => onMonthChange(startOfMonth(month, -1))}
        />
      )}
    </VStack>
  )
}

/** The heading above the positions of one day. */
export function DayHeader({ day, onLeave }: { day: SettledDay; onLeave: () => void }) {
  return (
    <SectionHeader
      title={`${dayTitle(day)} · ${day.rows.length} settled`}
      right={<Button title="Whole month" variant="link" size="sm" onPress={onLeave} />}
    />
  )
}

/**
 * Goes through parseDayKey because new Date("2026-01-05") means midnight UTC, which is still the
 * 4th in time zones behind UTC.
 */
function dayTitle({ key }: SettledDay): string {
  return formatDate(parseDayKey(key), 'day')
}

type SummaryProps = {
  title: string
  rows: SettledRow[]
  currency: Currency
  children: React.ReactNode
}

/**
 * Pushes and early sales don't affect the win rate, but they do count as settled. With 6 won, 2
 * lost, 1 push and 3 sold, the tiles show 75%, "6–2–1" and 12 with the hint "3 sold early".
 * Without a win or a loss, the rate is a dash, which avoids dividing by zero.
 */
function Summary({ title, rows, currency, children }: SummaryProps) {
  const { net, cost, roi, won, lost, push, sold, settled } = summarize(rows)
  return (
    <Card gap="md">
      <VStack gap="none">
        <Text variant="label" color="textSecondary">
          {`Net P&L · ${title}`}
        </Text>
        <MoneyText amount={net} currency={currency} size="numLg" tone="auto" showSign />
        <Text variant="caption" color="textSecondary">
          {`${formatPercent(roi, { showSign: true })} return on ${formatMoney(cost, { currency })} traded`}
        </Text>
      </VStack>
      <StatRow>
        <StatTile
          label="Win rate"
          value={won + lost > 0 ? formatPercent(won / (won + lost)) : '—'}
        />
        <StatTile
          label="Record"
          value={[won, lost, ...(push > 0 ? [push] : [])].join('–')}
          hint={push > 0 ? 'W–L–Push' : 'W–L'}
        />
        <StatTile
          label="Settled"
          value={settled}
          hint={sold > 0 ? `${sold} sold early` : 'positions'}
        />
      </StatRow>
      {children}
    </Card>
  )
}

/** Percentages below 10 get a decimal, because 5.3% isn't 5%. */
function formatPercent(share: number, { showSign = false } = {}): string {
  // Only a gain needs a sign here, as toFixed already writes the minus of a negative share.
  const sign = showSign && share > 0 ? '+' : ''
  // The share is a fraction, so 0.1 is the limit of 10%: 0.053 becomes "5.3%" and 0.128 becomes
  // "13%". The limit applies before rounding, so 0.0996 becomes "10.0%".
  return `${sign}${(share * 100).toFixed(Math.abs(share) < 0.1 ? 1 : 0)}%`
}

/** Shown below the calendar until the player selects a day. */
export function PickADay() {
  const { colors } = useTheme().theme
  return (
    <Card tone="accent" accentColor={colors.info}>
      <HStack>
        <Icon name="calendar" color="info" />
        <VStack gap="none" flex={1}>
          <Text variant="bodyMedium">Pick a day to see its positions</Text>
          <Text variant="caption" color="textSecondary">
            Tap any shaded day on the calendar.
          </Text>
        </VStack>
      </HStack>
    </Card>
  )
}
