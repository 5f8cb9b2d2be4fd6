/** One path of an icon, in a view box of 24 by 24. */
export type IconPath = { d: string; width?: number; filled?: boolean; opacity?: number }

/**
 * The stroke width of simple marks such as the plus, heavier than the 1.5 that `SvgIcon` uses for
 * a path without a width.
 */
const THICK = 2

/**
 * These shapes are constants because each is used twice: the first two as a translucent fill with
 * an outline over it, the star as an outlined and a filled icon.
 */
const PAYPAL = 'M8.5 4h5.75a4.75 4.75 0 0 1 0 9.5H10.5L9.25 20H5.5Z'
const SHIELD = 'M12 3l7.5 2.75v5.5c0 4.75-3.1 8-7.5 9.75-4.4-1.75-7.5-5-7.5-9.75v-5.5Z'
const STAR = 'm12 3.5 2.6 5.4 5.9.8-4.3 4.1 1 5.9-5.2-2.8-5.2 2.8 1-5.9-4.3-4.1 5.9-.8Z'

/**
 * The paths of an icon are drawn in the order of its list, so later ones lie on top. `satisfies`
 * checks the entries but keeps their exact keys, so a mistyped icon name fails to compile.
 */
export const iconPaths = {
  card: [{ d: roundedRectPath(2, 5, 20, 14, 2.5) }, { d: 'M2 9.5h20' }, { d: 'M6 15h3M12 15h2' }],
  crypto: [
    { d: circlePath(9.5) },
    { d: 'M9.5 7.5v9M9.5 7.5h3.25a2.25 2.25 0 0 1 0 4.5H9.5h3.75a2.25 2.25 0 0 1 0 4.5H9.5' },
    { d: 'M11 5.75V7.5M13 5.75V7.5M11 16.5v1.75M13 16.5v1.75' },
  ],
  bank: [
    { d: 'M3 9.5 12 4l9 5.5Z' },
    { d: 'M5.5 12v5M9.8 12v5M14.2 12v5M18.5 12v5' },
    { d: 'M4 18.5h16M3 21h18' },
  ],
  bankInstant: [
    { d: 'M2 9.5 8.5 5l6.5 4.5Z', width: 1.3 },
    { d: 'M4 12v5M7 12v5M10 12v5M13 12v5', width: 1.3 },
    { d: 'M3 18.5h11M2 21h13', width: 1.3 },
    { d: 'm20 7-2.5 5h4L19 17', width: 1.8 },
  ],
  payPal: [{ d: PAYPAL, filled: true, opacity: 0.3 }, { d: PAYPAL }],
  shield: [
    { d: SHIELD, filled: true, opacity: 0.15 },
    { d: SHIELD },
    { d: 'm8.75 12 2.25 2.25 4.25-4.5' },
  ],
  deposit: [
    { d: circlePath(10), opacity: 0.2 },
    { d: 'M12 7v10M7.75 12.75 12 17l4.25-4.25', width: THICK },
  ],
  withdraw: [
    { d: circlePath(10), opacity: 0.2 },
    { d: 'M12 17V7M7.75 11.25 12 7l4.25 4.25', width: THICK },
  ],
  history: [{ d: circlePath(9) }, { d: 'M12 7v5l3.5 2' }],
  gear: [
    { d: circlePath(3) },
    {
      d: 'M10.4 3h3.2l.5 2.6 1.9 1.1 2.5-.9 1.6 2.8-2 1.7v2.4l2 1.7-1.6 2.8-2.5-.9-1.9 1.1-.5 2.6h-3.2l-.5-2.6L8 16.3l-2.5.9-1.6-2.8 2-1.7v-2.4l-2-1.7 1.6-2.8 2.5.9 1.9-1.1Z',
    },
  ],
  close: [{ d: 'm6 6 12 12M18 6 6 18', width: THICK }],
  lock: [
    { d: roundedRectPath(5, 10.5, 14, 10, 1.5) },
    { d: 'M8 10.5V7.5a4 4 0 0 1 8 0v3' },
    { d: circlePath(1, 15.5), filled: true },
  ],
  plus: [{ d: 'M12 5v14M5 12h14', width: THICK }],
  chevronLeft: [{ d: 'm15 5-7 7 7 7', width: THICK }],
  speedometer: [
    { d: circlePath(9.5) },
    { d: 'M12 5v1.75M5.5 12h1.75M16.75 12h1.75' },
    { d: 'm12 13.5 3.5-5' },
    { d: circlePath(1, 13.5), filled: true },
  ],
  moon: [{ d: 'M20 14.2A8.5 8.5 0 1 1 9.8 4a6.75 6.75 0 0 0 10.2 10.2Z' }],
  trash: [{ d: 'M4 6.5h16M9 6.5V4h6v2.5M6 6.5 7 20.5h10l1-14' }, { d: 'M10 10.5v6M14 10.5v6' }],
  star: [{ d: STAR }],
  starFilled: [{ d: STAR, filled: true }],
} satisfies Record<string, IconPath[]>

/** Symbols for a round background, in a view box of 48 by 48. */
export const symbolPaths = {
  check: { width: 3, d: 'm15 24.5 6.5 6.5L33.5 18' },
  cross: { width: 3, d: 'm17 17 14 14M31 17 17 31' },
  clock: { width: 2.5, d: 'M24 12a12 12 0 1 1 0 24 12 12 0 0 1 0-24ZM24 17v7l5 3' },
}

/** Returns the path of a circle. It is centred in the view box, unless `y` moves it down. */
function circlePath(radius: number, y = 12): string {
  // An SVG arc that ends where it starts draws nothing, so the circle is put together from two
  // halves.
  const halfCircle = `a${radius} ${radius} 0 1 1 0`
  // With a radius of 3 the path starts at 12,9, the first half ends 6 lower at 12,15, and the
  // second half returns to the start.
  return `M12 ${y - radius}${halfCircle} ${2 * radius}${halfCircle} ${-2 * radius}Z`
}

/**
 * Draws clockwise from the left end of the top edge, with relative steps, so only the first point
 * depends on `left` and `top`. `corner` must be at most half the shorter side, or the straight
 * parts get a negative length and run backwards.
 */
function roundedRectPath(
  left: number,
  top: number,
  width: number,
  height: number,
  corner: number,
): string {
  const cornerArc = `a${corner} ${corner} 0 0 1`
  // Each straight part is shorter than its side by one corner at both ends. The card, 20 by 14
  // with corners of 2.5, has straight parts of 15 and 9.
  const innerWidth = width - 2 * corner
  const innerHeight = height - 2 * corner
  return `M${left + corner} ${top}h${innerWidth}${cornerArc} ${corner} ${corner}v${innerHeight}${cornerArc} ${-corner} ${corner}h${-innerWidth}${cornerArc} ${-corner} ${-corner}v${-innerHeight}${cornerArc} ${corner} ${-corner}Z`
}
