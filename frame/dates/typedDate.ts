/**
 * The digits of a date whose slashes set themselves. One that the player types ends a month or a day of one digit,
 * as in "1/5/1990". One that stood there before says nothing: a digit beside it is being mended.
 */
export function dateDigits(typed: string, before = ''): string {
  let end = typed.length
  while (end > 0 && typed[end - 1] === before.at(end - 1 - typed.length)) end -= 1
  const changed = typed.slice(0, end).replace(/\b[1-9](?=\s*[/.-])/g, '0$&')
  return (changed + typed.slice(end)).replace(/\D/g, '')
}
