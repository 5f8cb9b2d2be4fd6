import { useTheme } from '@quorvex/ui'
import { useId, useState } from 'react'
import { View } from 'react-native'
import { Circle, Defs, Line, LinearGradient, Path, Stop, Svg } from 'react-native-svg'
import { type ChartPlan, computeChartGeometry } from './chartGeometry'
import { ScrubArea } from './ScrubArea'

export type ChartProps = {
  plan: ChartPlan
  /** One colour for each line. */
  colors: string[]
  height: number
  /** The empty space above and below the lines. */
  margin?: number
  /** The index of the point whose values are shown. */
  selectedPoint: number | undefined
  onSelectPoint: (point: number | undefined) => void
  /** The description for screen readers. */
  label: string
}

/**
 * Draws the lines of a chart, with a tint beside the first one. Dragging or
 * hovering over it selects single points.
 */
export function SvgChart({
  plan,
  colors,
  height,
  margin,
  selectedPoint,
  onSelectPoint,
  label,
}: ChartProps) {
  const { theme } = useTheme()
  const [width, setWidth] = useState(0)
  const chart = computeChartGeometry(plan, { width, height, margin })
  const marks = selectedPoint === undefined ? [] : chart.positionsAt(selectedPoint)
  const [mark] = marks
  const mainColor = colors[0] ?? theme.colors.primary

  return (
    <View
      role="img"
      aria-label={label}
      style={{ height }}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {width > 0 && (
        <Svg width={width} height={height}>
          <Tint path={chart.tint} color={mainColor} fadesUp={chart.tintFadesUp} />
          <Line
            x1={0}
            x2={width}
            y1={chart.level}
            y2={chart.level}
            stroke={theme.colors.border}
            strokeDasharray="3 3"
          />
          {/* Reversed, because later elements are drawn on top, and the first line belongs there. */}
          {chart.lines
            .map((path, index) => (
              <Path
                key={colors[index]}
                d={path}
                fill="none"
                stroke={colors[index]}
                strokeWidth={index === 0 ? 2 : 1.5}
                strokeLinejoin="round"
                strokeLinecap="round"
              />
            ))
            .reverse()}
          {mark && (
            <Line
              x1={mark.x}
              x2={mark.x}
              y1={0}
              y2={height}
              stroke={theme.colors.textTertiary}
              strokeDasharray="2 3"
            />
          )}
          {marks
            .map(({ x, y }, index) => (
              <Circle
                key={colors[index]}
                cx={x}
                cy={y}
                r={index === 0 ? 5 : 4}
                fill={colors[index]}
                stroke={theme.colors.surface}
                strokeWidth={2}
              />
            ))
            .reverse()}
        </Svg>
      )}
      <ScrubArea
        onScrub={position => width > 0 && onSelectPoint(chart.nearest(position))}
        onLeave={() => onSelectPoint(undefined)}
      />
    </View>
  )
}

type TintProps = { path: string; color: string; fadesUp: boolean }

/** A gradient that is strongest at the line and fades out. */
function Tint({ path, color, fadesUp }: TintProps) {
  const fill = useId()
  return (
    <>
      <Defs>
        <LinearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
          <Stop offset="0" stopColor={color} stopOpacity={fadesUp ? 0 : 0.2} />
          <Stop offset="1" stopColor={color} stopOpacity={fadesUp ? 0.2 : 0} />
        </LinearGradient>
      </Defs>
      <Path d={path} fill={`url(#${fill})`} />
    </>
  )
}
