import { area, curveLinear, curveStepAfter, line } from 'd3-shape'

type Span = readonly [from: number, to: number]
export type ChartPoint = readonly [across: number, up: number]

/** What a chart shows, in the units of its data. */
export type ChartPlan = {
  across: Span
  up: Span
  /** The first is the one that the chart is about. */
  lines: ChartPoint[][]
  /** Each value holds until the next one. */
  isStepped?: boolean
  /** The dashed line that values are compared with. */
  level: number
  /** Where the tint beside the first line ends. */
  tintEnd: number
}

type ChartSize = { width: number; height: number; margin?: number }

/** Room for the mark on the first or the last point. */
const EDGE = 6

/** The plan as paths and places, for a chart of this size. */
export function drawChart(plan: ChartPlan, { width, height, margin = 0 }: ChartSize) {
  const x = scaled(plan.across, [EDGE, width - EDGE])
  const y = scaled(plan.up, [height - margin, margin])
  const curve = plan.isStepped ? curveStepAfter : curveLinear
  const placeX = ([across]: ChartPoint) => x(across)
  const placeY = ([, up]: ChartPoint) => y(up)
  // A tenth of a pixel is as fine as a screen shows.
  const path = line<ChartPoint>(placeX, placeY).curve(curve).digits(1)
  const tint = area<ChartPoint>(placeX, y(plan.tintEnd), placeY).curve(curve).digits(1)
  const [first = []] = plan.lines

  return {
    lines: plan.lines.map(points => path(points) ?? ''),
    tint: tint(first) ?? '',
    level: y(plan.level),
    /** The line ends below its tint's end: a loss hangs from break-even. */
    tintHangs: (first.at(-1)?.[1] ?? plan.tintEnd) < plan.tintEnd,
    /** Which point of the first line is nearest to a place from the left; the earlier of two. */
    nearest: (position: number) => {
      const distance = (point: ChartPoint) => Math.abs(placeX(point) - position)
      return first.reduce(
        (nearest, point, index) =>
          distance(point) < distance(first[nearest] ?? point) ? index : nearest,
        0,
      )
    },
    /** Where the lines stand at one of their points. */
    marksAt: (index: number) =>
      plan.lines.flatMap(points => {
        const point = points[index]
        return point ? [{ x: placeX(point), y: placeY(point) }] : []
      }),
  }
}

/** Where the values of one span stand in another: in its middle, if they are all the same. */
function scaled([first, last]: Span, [start, end]: Span) {
  return (value: number) =>
    start + (end - start) * (first === last ? 0.5 : (value - first) / (last - first))
}
