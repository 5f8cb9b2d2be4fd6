const NARROW = /[ijlrtfI1.,'’:;!|-]/
const WIDE = /[mwMW@%]/

/** How wide a text's widest word is, in font sizes: rather a little more than it takes. */
export function widestWord(text: string): number {
  return Math.max(...text.split(/\s+/).map(widthOf))
}

function widthOf(word: string): number {
  return [...word].reduce((sum, letter) => {
    if (NARROW.test(letter)) return sum + 0.38
    return sum + (WIDE.test(letter) ? 0.86 : 0.6)
  }, 0)
}
