/**
 * The digits of what was typed, `longest` at most. One too many is left out where it was typed, at the caret, and
 * pushes out none of those behind it.
 */
export function typedDigits(text: string, longest: number, caret = text.length): string {
  const behind = digitsOf(text.slice(caret)).slice(0, longest)
  return digitsOf(text.slice(0, caret)).slice(0, longest - behind.length) + behind
}

const digitsOf = (text: string) => text.replace(/\D/g, '')
