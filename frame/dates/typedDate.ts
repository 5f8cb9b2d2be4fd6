import { limitDigits } from '@quorvex/ui'

/**
 * Returns the digits of a typed date, for fields that insert the slashes themselves. If the player types a
 * slash after a single digit, that digit gets a leading 0: "1/5/1990" is "01051990". Slashes behind the caret
 * have no such effect, because the player may be correcting a digit beside them.
 */
export function dateDigits(typed: string, maxLength: number, caret = typed.length): string {
  const beforeCaret = typed.slice(0, caret).replace(/\b[1-9](?=\s*[/.-])/g, '0$&')
  return limitDigits(beforeCaret + typed.slice(caret), maxLength, beforeCaret.length)
}
