import { typedDigits } from '@quorvex/ui'

/**
 * The digits of a date whose slashes set themselves. One that the player types ends a month or a day of one digit,
 * as in "1/5/1990". One behind the caret says nothing: a digit beside it is being mended.
 */
export function dateDigits(typed: string, longest: number, caret = typed.length): string {
  const ahead = typed.slice(0, caret).replace(/\b[1-9](?=\s*[/.-])/g, '0$&')
  return typedDigits(ahead + typed.slice(caret), longest, ahead.length)
}
