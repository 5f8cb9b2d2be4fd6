import { dateOfDay } from '@quorvex/features/markets'
import { ScrubArea } from '@quorvex/frame'
import { type Currency, formatDate, HStack, MoneyText, Text, useTheme, VStack } from '@quorvex/ui'
import { useId, useState } from 'react'
import { View } from 'react-native'
import { Circle, Defs, Line, LinearGradient, Path, Stop, Svg } from 'react-native-svg'
import { CHART_HEIGHT, runningChart } from './chart'
import type { RunningPoint } from './settled'

type PnlChartProps = {
  /** The oldest day first. */
  days: RunningPoint[]
  currency?: Currency
}

/** The running result of a month. A finger or a pointer on it reads one day. */
export function PnlChart({ days, currency = 'USD' }: PnlChartProps) {
  const { colors } = useTheme().theme
  const [width, setWidth] = useState(0)
  const [picked, setPicked] = useState<number>()
  const last = days.at(-1)
  if (!last) return null

  const color = last.cumulative >= 0 ? colors.positive : colors.negative
  const chart = runningChart(days, width)

  return (
    <VStack gap="sm">
      <View
        role="img"
        aria-label={`Net profit and loss over the range, ending at ${last.cumulative.toFixed(2)}`}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={{ height: CHART_HEIGHT }}
      >
        {width > 0 && (
          <Svg width={width} height={CHART_HEIGHT}>
            <Curve chart={chart} width={width} color={color} isAhead={last.cumulative >= 0} />
            {picked !== undefined && <Marker {...chart.pointOf(picked)} color={color} />}
          </Svg>
        )}
        <ScrubArea
          onScrub={position => setPicked(chart.dayAt(position))}
          onLeave={() => setPicked(undefined)}
        />
      </View>
      <Reading days={days} picked={picked} currency={currency} />
    </VStack>
  )
}

type CurveProps = {
  chart: ReturnType<typeof runningChart>
  width: number
  color: string
  isAhead: boolean
}

function Curve({ chart, width, color, isAhead }: CurveProps) {
  const { colors } = useTheme().theme
  const fill = useId()
  return (
    <>
      <Defs>
        <LinearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={color} stopOpacity={isAhead ? 0.2 : 0} />
          <Stop offset="1" stopColor={color} stopOpacity={isAhead ? 0 : 0.2} />
        </LinearGradient>
      </Defs>
      <Path d={chart.area} fill={`url(#${fill})`} />
      <Line
        x1={0}
        x2={width}
        y1={chart.breakEven}
        y2={chart.breakEven}
        stroke={colors.border}
        strokeDasharray="3 3"
      />
      <Path
        d={chart.line}
        fill="none"
        stroke={color}
        strokeWidth={2}
        strokeLinejoin="round"
        strokeLinecap="round"
      />
    </>
  )
}

type MarkerProps = { x: number; y: number; color: string }

function Marker({ x, y, color }: MarkerProps) {
  const { colors } = useTheme().theme
  return (
    <>
      <Line
        x1={x}
        x2={x}
        y1={0}
        y2={CHART_HEIGHT}
        stroke={colors.textTertiary}
        strokeDasharray="2 3"
      />
      <Circle cx={x} cy={y} r={5} fill={color} stroke={colors.surface} strokeWidth={2} />
    </>
  )
}

type ReadingProps = { days: RunningPoint[]; picked: number | undefined; currency: Currency }

/** The picked day in figures, else the span that the chart covers. */
function Reading({ days, picked, currency }: ReadingProps) {
  const day = picked === undefined ? undefined : days[picked]
  if (!day) {
    return (
      <HStack justify="space-between">
        <Note text={dateText(days[0])} />
        <Note text="Break-even ┄" />
        <Note text={dateText(days.at(-1))} />
      </HStack>
    )
  }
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

function dateText(point: RunningPoint | undefined): string {
  return formatDate(point && dateOfDay(point.day), 'date')
}
