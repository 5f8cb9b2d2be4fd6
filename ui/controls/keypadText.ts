export type KeypadKey =
  '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '0' | '.' | 'minus' | 'backspace'

/**
 * The text before a key when its point was typed as a comma: with a third digit behind it, that parts thousands.
 * So "1,250" is no other amount here than in a field.
 */
export function withoutComma(text: string, key: KeypadKey): string {
  return /^[1-9]\d*\.\d\d$/.test(text) && /\d/.test(key) ? text.replace('.', '') : text
}

/** The text after a key. A key that has no place there leaves it as it is. */
export function typeKey(text: string, key: KeypadKey, maxLength = 9): string {
  switch (key) {
    case 'backspace':
      return text.slice(0, -1)
    case 'minus':
      return text.startsWith('-') ? text.slice(1) : `-${text}`
    case '.':
      if (text.includes('.')) return text
      return text === '' || text === '-' ? `${text}0.` : `${text}.`
    default:
      if (text.replace('-', '').length >= maxLength) return text
      return text === '0' || text === '-0' ? text.replace('0', key) : text + key
  }
}
