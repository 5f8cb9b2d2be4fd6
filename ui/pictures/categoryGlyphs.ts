/*
 * Holds the line drawing of each category, with an optional filled part. Circles and grid cells
 * come from two helpers that return path strings, so they can be joined with handwritten paths.
 */
import type { CategoryKey } from '../theme/tokens'

/** SVG paths in a box of 24 × 24 units, in the style of the outline icons. */
type CategoryGlyph = {
  lines: string
  /** Filled with the icon's colour and not stroked. */
  solid?: string
}

/**
 * Cells are 5 units wide, so steps of 6 leave gaps of 1, and the grid runs from 3.5 to 20.5,
 * centred on 12.
 */
const GRID = [3.5, 9.5, 15.5]

export const categoryGlyphs: Record<CategoryKey, CategoryGlyph> = {
  markets: {
    lines: 'M12 3.5V20.5M7 9V18.5M17 5.5V18.5M7 12.5H3.2M17 15.5H20.8',
  },
  competition: {
    lines: `${circle(12, 12, 7.5)}M12 2V6M12 18V22M2 12H6M18 12H22`,
    solid: circle(12, 12, 1.6),
  },
  squares: {
    lines: GRID.flatMap(top => GRID.map(left => gridSquare(left, top))).join(''),
    solid: gridSquare(15.5, 9.5),
  },
  bracket: {
    lines: 'M3 4H6.5V10.5H10M3 20H6.5V13.5H10M10 10.5V13.5M10 12H14.5M14.5 12V8H21M14.5 12V16H21',
  },
  calcutta: {
    lines: 'M1.9 10.05L11.85 1.7L14.75 5.15L4.79 13.5ZM9.75 9.3L15.55 16.2M13 20.6H21',
  },
  flash: {
    lines: `${circle(12, 13.5, 7.5)}M9.8 2.5H14.2M12 2.5V6M13.2 9L9.6 14H12.5L11.6 18L15.5 12.8H12.7Z`,
  },
  poll: {
    lines:
      'M4.5 3.5H19.5A2.5 2.5 0 0 1 22 6V15A2.5 2.5 0 0 1 19.5 17.5H12L7.5 21.5V17.5H4.5A2.5 2.5 0 0 1 2 15V6A2.5 2.5 0 0 1 4.5 3.5ZM8 14V11.5M12 14V9.5M16 14V7',
  },
}

/**
 * Takes two half circles, because an arc that ends where it starts draws nothing.
 */
function circle(x: number, y: number, r: number): string {
  return `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`
}

/**
 * Starts 1 unit in from the left, after the rounded corner.
 */
function gridSquare(left: number, top: number): string {
  return `M${left + 1} ${top}h3a1 1 0 0 1 1 1v3a1 1 0 0 1 -1 1h-3a1 1 0 0 1 -1 -1v-3a1 1 0 0 1 1 -1Z`
}
