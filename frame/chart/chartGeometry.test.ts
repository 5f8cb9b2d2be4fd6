/*
 * Checks chart geometry against exact coordinates. A width of 112 leaves x from 6 to 106, and a
 * height of 168 with a margin of 10 leaves y from 158 up to 10.
 */
import { computeChartGeometry } from './chartGeometry'

const SIZE = { width: 112, height: 168, margin: 10 }

/** The running result of a month: it starts at break-even and has a point for each day. */
function running(...values: number[]) {
  const all = [0, ...values]
  // Zero counts too, so break-even is always in range. If all results are 0, the range is 0 to 1,
  // because an empty one would put the line at mid-height.
  const least = Math.min(...all)
  return {
    xRange: [0, values.length] as const,
    yRange: [least, Math.max(...all, least + 1)] as const,
    lines: [all.map((value, day) => [day, value] as const)],
    level: 0,
    tintEnd: 0,
  }
}

test.each([
  ['a positive result lies above the reference line', [5, 3], 158, 'M6,158L56,10L106,69.2', false],
  ['a negative result lies below the reference line', [-5, -3], 10, 'M6,10L56,158L106,98.8', true],
  ['a result of zero lies on the reference line', [0, 0], 158, 'M6,158L56,158L106,158', false],
])('%s', (_where, values, level, path, tintFadesUp) => {
  // For 5 and 3 the range is 0 to 5, so 3 lies at 158 - 148 × 0.6 = 69.2.
  const chart = computeChartGeometry(running(...values), SIZE)
  expect(chart).toMatchObject({ level, lines: [path], tintFadesUp })
  expect(chart.tint).toContain(path.slice(1))
})

test('every line of a stepped chart holds each value until the next one', () => {
  const lines = [
    [
      [0, 0.5],
      [10, 1],
    ],
    [
      [0, 0.5],
      [10, 0],
    ],
  ] as const
  const plan = { xRange: [0, 10], yRange: [0, 1], lines: lines.map(line => [...line]) } as const
  const chart = computeChartGeometry(
    { ...plan, isStepped: true, level: 0.5, tintEnd: 0 },
    { width: 112, height: 100 },
  )
  expect(chart.lines).toEqual(['M6,50L106,50L106,0', 'M6,50L106,50L106,100'])
  expect(chart.positionsAt(1)).toEqual([
    { x: 106, y: 0 },
    { x: 106, y: 100 },
  ])
})

test('a position selects the nearest point of the chart, and the earlier of two equally near ones', () => {
  const { nearest } = computeChartGeometry(running(5, 3, 4), { ...SIZE, width: 312 })
  // The points lie at 6, 106, 206 and 306, so 56 is exactly between the first two.
  expect([-20, 55, 56, 57, 157, 320].map(nearest)).toEqual([0, 0, 0, 1, 2, 3])
})
