/** Letters that `normalize` doesn't split into a base letter and an accent, with what players type instead. */
const BASE_LETTERS = new Map([
  ['ø', 'o'],
  ['ł', 'l'],
  ['đ', 'd'],
  ['ð', 'd'],
  ['ß', 'ss'],
  ['æ', 'ae'],
  ['œ', 'oe'],
  ['ı', 'i'],
])

/** Removes accents and capitals, so that a search for "odegaard" finds "Ødegaard". */
export function normalizeForSearch(text = ''): string {
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z]/g, letter => BASE_LETTERS.get(letter) ?? letter)
}
