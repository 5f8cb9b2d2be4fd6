/**
 * Returns the digits of a typed text, at most `longest`. Excess digits are dropped at the caret, where they
 * were typed, and not at the end.
 */
export function typedDigits(text: string, longest: number, caret = text.length): string {
  const behind = digitsOf(text.slice(caret)).slice(0, longest)
  return digitsOf(text.slice(0, caret)).slice(0, longest - behind.length) + behind
}

const digitsOf = (text: string) => text.replace(/\D/g, '')
