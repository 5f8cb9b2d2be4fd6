/**
 * Returns the digits of a typed text, at most `maxDigits`. Excess digits are dropped at the caret, where they
 * were typed, and not at the end.
 */
export function limitDigits(text: string, maxDigits: number, caret = text.length): string {
  const afterCaret = digitsOf(text.slice(caret)).slice(0, maxDigits)
  return digitsOf(text.slice(0, caret)).slice(0, maxDigits - afterCaret.length) + afterCaret
}

const digitsOf = (text: string) => text.replace(/\D/g, '')
