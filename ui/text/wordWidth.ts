const NARROW = /[ijlrtfI1.,'’:;!|-]/
const WIDE = /[mwMW@%]/

/**
 * Estimates the width of a text's widest word in multiples of the font size. The estimate may be too wide,
 * but not too narrow.
 */
export function widestWordWidth(text: string): number {
  return Math.max(...text.split(/\s+/).map(widthOf))
}

function widthOf(word: string): number {
  return [...word].reduce((sum, letter) => {
    if (NARROW.test(letter)) return sum + 0.38
    return sum + (WIDE.test(letter) ? 0.86 : 0.6)
  }, 0)
}
