import { area, curveLinear, curveStepAfter, line } from 'd3-shape'

type Span = readonly [from: number, to: number]
export type ChartPoint = readonly [across: number, up: number]

/** The content of a chart, in the units of its data. */
export type ChartPlan = {
  xRange: Span
  yRange: Span
  /** The first line is the main one: it has the tint, and is drawn on top. */
  lines: ChartPoint[][]
  /** Whether each value applies until the next one, so that the line has steps. */
  isStepped?: boolean
  /** The value at which the dashed reference line is drawn. */
  level: number
  /** The value at which the tint beside the first line ends. */
  tintEnd: number
}

type ChartSize = { width: number; height: number; margin?: number }

/** Space at the sides, so that the mark on the first or last point isn't cut off. */
const SIDE_MARGIN = 6

/** Converts a plan to SVG paths and positions for a chart of this size. */
export function computeChartGeometry(plan: ChartPlan, { width, height, margin = 0 }: ChartSize) {
  const x = linearScale(plan.xRange, [SIDE_MARGIN, width - SIDE_MARGIN])
  const y = linearScale(plan.yRange, [height - margin, margin])
  const curve = plan.isStepped ? curveStepAfter : curveLinear
  const xOf = ([across]: ChartPoint) => x(across)
  const yOf = ([, up]: ChartPoint) => y(up)
  // One decimal place is enough: screens can't show less than a tenth of a pixel.
  const path = line<ChartPoint>(xOf, yOf).curve(curve).digits(1)
  const tint = area<ChartPoint>(xOf, y(plan.tintEnd), yOf).curve(curve).digits(1)
  const [first = []] = plan.lines

  return {
    lines: plan.lines.map(points => path(points) ?? ''),
    tint: tint(first) ?? '',
    level: y(plan.level),
    /**
     * Whether the line ends below the end of its tint, such as a loss below break-even.
     * The tint then fades out upwards.
     */
    tintFadesUp: (first.at(-1)?.[1] ?? plan.tintEnd) < plan.tintEnd,
    /**
     * Returns the index of the first line's point that is nearest to a distance from the left edge. Of two
     * equally near points, the earlier one.
     */
    nearest: (position: number) => {
      const distance = (point: ChartPoint) => Math.abs(xOf(point) - position)
      return first.reduce(
        (nearest, point, index) =>
          distance(point) < distance(first[nearest] ?? point) ? index : nearest,
        0,
      )
    },
    /** Returns the position of each line at a point's index. */
    positionsAt: (index: number) =>
      plan.lines.flatMap(points => {
        const point = points[index]
        return point ? [{ x: xOf(point), y: yOf(point) }] : []
      }),
  }
}

/** Returns a linear scale from one span to another. If the first span is empty, its value is in the middle. */
function linearScale([first, last]: Span, [start, end]: Span) {
  return (value: number) =>
    start + (end - start) * (first === last ? 0.5 : (value - first) / (last - first))
}
