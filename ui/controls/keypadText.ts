export type KeypadKey =
  '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '0' | '.' | 'minus' | 'backspace'

/**
 * Corrects a text in which the player typed a comma. The keypad first treats the comma as a decimal point,
 * so "1,25" is 1.25. A third digit after it shows that the comma separates thousands. This function then
 * removes the decimal point, so that "1,250" becomes 1250, as in a text field.
 */
export function dropThousandsComma(text: string, key: KeypadKey): string {
  return /^[1-9]\d*\.\d\d$/.test(text) && /\d/.test(key) ? text.replace('.', '') : text
}

/** Returns the text after a key press. A key that isn't allowed there changes nothing. */
export function applyKey(text: string, key: KeypadKey, maxLength = 9): string {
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
