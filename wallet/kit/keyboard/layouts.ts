export type KeyboardKey = {
  label: string
  /** The text that the key inserts. */
  value: string
  action?: 'delete' | 'done' | 'toggle-sign' | 'clear'
  /** Whether it is twice as wide as the other keys. */
  wide?: boolean
}

const characterKey = (label: string): KeyboardKey => ({ label, value: label })
const DIGITS = [
  ['1', '2', '3'].map(characterKey),
  ['4', '5', '6'].map(characterKey),
  ['7', '8', '9'].map(characterKey),
]

const SIGN: KeyboardKey = { label: '+/-', value: '', action: 'toggle-sign' }
const DELETE: KeyboardKey = { label: '⌫', value: '', action: 'delete' }
const CLEAR: KeyboardKey = { label: 'Clear', value: '', action: 'clear' }
const DONE: KeyboardKey = { label: 'Done', value: '', action: 'done', wide: true }

/** For American odds: whole numbers with a sign. */
export const ODDS_KEYBOARD_LAYOUT: KeyboardKey[][] = [
  ...DIGITS,
  [SIGN, characterKey('0'), DELETE],
  [CLEAR, DONE],
]

export const SIGNED_NUMERIC_KEYBOARD_LAYOUT: KeyboardKey[][] = [
  ...DIGITS,
  [SIGN, characterKey('0'), characterKey('.')],
  [DELETE, DONE],
]
