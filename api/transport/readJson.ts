import { NUMBERS, TEXTS } from './numbers'

/** The names of fields. Other keys are data, such as an outcome's: null there says what is gone. */
const FIELD = /^[a-z]\w*$/i

const DECIMAL = /^[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?$/i

/** Turns about the letters around it, also those of our own words, or is a letter that nobody sees. */
const UNSEEN = /[\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g
const LINE_BREAKS = /[\n-\r\u0085\u2028\u2029]+/g

type Fields = ReadonlySet<string>
const numbers: Fields = new Set(Object.keys(NUMBERS))
const texts: Fields = new Set(Object.keys(TEXTS))
const none: Fields = new Set()
/** What players and their things are called, by others or by themselves. */
const names: Fields = new Set([
  'contest_title',
  'entry_name',
  'first_name',
  'label',
  'last_name',
  'name',
  'prompt',
  'show_name',
  'subtitle',
  'title',
  'username',
])

/**
 * Reads what a service says, so that whoever reads the record has one case to think of. It may write null for
 * what it leaves out elsewhere, an empty list above all, and in a list that holds nothing: here both are
 * absent. It may write a number as text: here it is a number, and absent where the text is none. Names stand
 * in our own sentences and beside buttons: they are one line each, and leave what is around them in its place.
 */
export function readJson(text: string): unknown {
  return tidied(JSON.parse(text), numbers, false)
}

/** `isNumber`: by the name of the field in which the value stands, itself or in a list or table. */
function tidied(value: unknown, numeric: Fields, isNumber: boolean): unknown {
  if (typeof value === 'string') return isNumber ? numberIn(value) : value
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    return value
      .map(item => tidied(item, numeric, isNumber))
      .filter(item => item !== null && item !== undefined)
  }
  // In place: long answers come often.
  const record = value as Record<string, unknown>
  for (const name in record) {
    const held = record[name]
    if (held === null) {
      if (FIELD.test(name)) record[name] = undefined
    } else if (typeof held === 'string' && names.has(name)) {
      record[name] = inOneLine(held)
    } else if (typeof held === 'string' || typeof held === 'object') {
      const inner = texts.has(name) ? none : numeric
      const kept = tidied(held, inner, numeric.has(name) || (isNumber && !FIELD.test(name)))
      if (kept !== held) record[name] = kept
    }
  }
  return record
}

export function inOneLine(name: string): string {
  return name.replace(UNSEEN, '').replace(LINE_BREAKS, ' ').trim()
}

function numberIn(text: string): number | undefined {
  return DECIMAL.test(text) ? Number(text) : undefined
}
