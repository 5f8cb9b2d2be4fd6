/** Letters of their own, not others with an accent: whoever lacks them types these. */
const TYPED = new Map([
  ['ø', 'o'],
  ['ł', 'l'],
  ['đ', 'd'],
  ['ð', 'd'],
  ['ß', 'ss'],
  ['æ', 'ae'],
  ['œ', 'oe'],
  ['ı', 'i'],
])

/** A text as searches compare it: "atletico" finds "Atlético", and "odegaard" finds "Ødegaard". */
export function asSearched(text = ''): string {
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z]/g, letter => TYPED.get(letter) ?? letter)
}
