/*
 * Checks scales and path strings against exact values, including empty lists of points.
 */
import { areaPath, linePath, scale, steps } from './chart'

test('a scale leads there and back, also upside down', () => {
  // Each unit moves half a pixel up, so 0 lands at 100 - 50 * 0.5 = 75.
  const y = scale([-50, 150], [100, 0])
  expect([-50, 0, 150].map(y)).toEqual([100, 75, 0])
  expect(y.valueAt(75)).toBe(0)
})

test('paths are drawn to a tenth of a pixel', () => {
  const points = [
    [0, 10],
    [5.04, 2.55],
  ] as const
  expect(linePath([...points])).toBe('M0,10L5,2.6')
  expect(areaPath([...points], 20)).toBe('M0,10L5,2.6L5,20L0,20Z')
  expect(linePath(steps([...points]))).toBe('M0,10L5,10L5,2.6')
  expect([linePath([]), areaPath([], 20)]).toEqual(['', ''])
})
