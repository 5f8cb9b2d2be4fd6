/*
 * Draws the running result of a month as a line, with a caption below it. PnlChart keeps the
 * picked day as state, and runningChart turns the days into the plan that the chart draws. The
 * caption reads the same index: it shows that day's figures, or the first and the last date if no
 * day is picked.
 */
import { Chart } from '@quorvex/frame'
import { parseDayKey } from '@quorvex/frame/dates'
import { type Currency, formatDate, HStack, MoneyText, Text, useTheme, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { runningChart } from './runningChart'
import type { RunningPoint } from './settled'

type PnlChartProps = {
  /** Oldest first. */
  days: RunningPoint[]
  currency?: Currency
}

/** The cumulative result of a month. Touching the chart shows the figures of a day. */
export function PnlChart({ days, currency = 'USD' }: PnlChartProps) {
  const { colors } = useTheme().theme
  // An index into days, not a point of the chart. Point 1 is days[0], and touching the break-even
  // point 0 also picks days[0].
  const [picked, setPicked] = useState<number>()
  // With the oldest day first, the last point holds the final total. It decides the colour of the
  // whole line, and a total of exactly 0 counts as positive.
  const last = days.at(-1)
  if (!last) return null

  return (
    <VStack gap="sm">
      <Chart
        label={`Net profit and loss over the range, ending at ${last.cumulative.toFixed(2)}`}
        plan={runningChart(days)}
        colors={[last.cumulative >= 0 ? colors.positive : colors.negative]}
        height={168}
        margin={10}
        selectedPoint={picked === undefined ? undefined : picked + 1}
        // The line starts at break-even, one point before the first day.
        onSelectPoint={point => setPicked(point === undefined ? undefined : Math.max(0, point - 1))}
      />
      <ChartCaption days={days} picked={picked} currency={currency} />
    </VStack>
  )
}

type ChartCaptionProps = { days: RunningPoint[]; picked: number | undefined; currency: Currency }

/** The figures of the selected day, or else the dates that the chart covers. */
function ChartCaption({ days, picked, currency }: ChartCaptionProps) {
  const day = picked === undefined ? undefined : days[picked]
  // Checks the day that was found instead of the index, so an index beyond the end of a shorter
  // list falls back to the dates.
  if (!day) {
    return (
      <HStack justify="space-between">
        <Note text={dateText(days[0])} />
        <Note text="Break-even ┄" />
        <Note text={dateText(days.at(-1))} />
      </HStack>
    )
  }
  // The constant assertion keeps the literal types, so that 'numSm' and 'auto' aren't widened to
  // plain strings.
  const money = { currency, size: 'numSm', tone: 'auto', showSign: true } as const
  return (
    <HStack justify="space-between">
      <Note text={dateText(day)} />
      <HStack gap="xs">
        <Note text="That day" />
        <MoneyText amount={day.net} {...money} />
      </HStack>
      <HStack gap="xs">
        <Note text="Running" />
        <MoneyText amount={day.cumulative} {...money} />
      </HStack>
    </HStack>
  )
}

function Note({ text }: { text: string }) {
  return (
    <Text variant="caption" color="textSecondary">
      {text}
    </Text>
  )
}

/**
 * Accepts undefined because days.at(-1) can be undefined by its type. PnlChart renders no caption
 * for an empty list.
 */
function dateText(point: RunningPoint | undefined): string {
  return formatDate(point && parseDayKey(point.day), 'date')
}
