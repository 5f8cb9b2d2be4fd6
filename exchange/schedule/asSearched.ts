/** A text as searches compare it: "atletico" finds "Atlético". */
export function asSearched(text = ''): string {
  return text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
}
