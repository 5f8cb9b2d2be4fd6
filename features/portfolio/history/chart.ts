import { areaPath, linePath, type Point, scale } from '@quorvex/frame'
import type { RunningPoint } from './settled'

export const CHART_HEIGHT = 168
const MARGIN = 10

/** The running result as a line over the whole width, which starts at break-even. */
export function runningChart(days: RunningPoint[], width: number) {
  const values = [0, ...days.map(({ cumulative }) => cumulative)]
  const least = Math.min(...values)
  const range = Math.max(...values) - least || 1
  const x = scale([0, days.length], [0, width])
  const y = scale([least, least + range], [CHART_HEIGHT - MARGIN, MARGIN])
  const breakEven = y(0)
  const points = values.map((value, day): Point => [x(day), y(value)])
  return {
    breakEven,
    line: linePath(points),
    area: areaPath(points, breakEven),
    /** The day nearest to a place on the chart, counted from 0. */
    dayAt: (position: number) =>
      Math.min(days.length - 1, Math.max(0, Math.round(x.valueAt(position)) - 1)),
    /** Where a day stands on the line. */
    pointOf: (day: number) => ({ x: x(day + 1), y: y(values[day + 1] ?? 0) }),
  }
}
