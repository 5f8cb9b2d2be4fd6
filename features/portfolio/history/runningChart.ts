import type { ChartPlan, ChartPoint } from '@quorvex/frame'
import type { RunningPoint } from './settled'

/** Plots the cumulative result over the whole width, starting at break-even. */
export function runningChart(days: RunningPoint[]): ChartPlan {
  const values = [0, ...days.map(({ cumulative }) => cumulative)]
  const lowest = Math.min(...values)
  const range = Math.max(...values) - lowest || 1
  return {
    xRange: [0, days.length],
    yRange: [lowest, lowest + range],
    lines: [values.map((value, day): ChartPoint => [day, value])],
    level: 0,
    tintEnd: 0,
  }
}
