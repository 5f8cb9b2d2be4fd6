/** What the charts share: a straight scale, and paths to draw with. */

type Span = readonly [from: number, to: number]
export type Point = readonly [x: number, y: number]

/** Leads from values to places on the chart, and back with `valueAt`. */
export function scale([least, most]: Span, [start, end]: Span) {
  const perValue = (end - start) / (most - least)
  const placeOf = (value: number) => start + (value - least) * perValue
  return Object.assign(placeOf, { valueAt: (place: number) => least + (place - start) / perValue })
}

export function linePath(points: Point[]): string {
  return points.length > 0 ? `M${points.map(written).join('L')}` : ''
}

/** The line, closed along a level line above or below it. */
export function areaPath(points: Point[], level: number): string {
  const [first, last] = [points[0], points.at(-1)]
  if (!first || !last) return ''
  return `${linePath(points)}L${written([last[0], level])}L${written([first[0], level])}Z`
}

/** Each value holds until the next one. */
export function steps(points: Point[]): Point[] {
  return points.flatMap((point, index) => {
    const before = points[index - 1]
    return before ? [[point[0], before[1]] as const, point] : [point]
  })
}

/** A tenth of a pixel is as fine as a screen shows. */
function written([x, y]: Point): string {
  return `${rounded(x)},${rounded(y)}`
}

function rounded(value: number): number {
  return Math.round(value * 10) / 10
}
