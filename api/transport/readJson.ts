import { NUMBERS, TEXTS } from './numbers'

/**
 * Matches the names of fields. Other keys are data, such as the key of an outcome ("team:1:…"). For those,
 * null means that the entry was removed, so it stays null.
 */
const FIELD = /^[a-z]\w*$/i

const DECIMAL = /^[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?$/i

/** Invisible characters, some of which reverse the direction of the text around them. */
const UNSEEN = /[\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g
const LINE_BREAKS = /[\n-\r\u0085\u2028\u2029]+/g

type Fields = ReadonlySet<string>
const numbers: Fields = new Set(Object.keys(NUMBERS))
const texts: Fields = new Set(Object.keys(TEXTS))
const none: Fields = new Set()
/** Fields that hold names and titles. Many of them are chosen by players. */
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
 * Parses a response and corrects its types, so that callers have fewer cases to handle. Null fields become
 * undefined, and null items are removed from arrays. Numbers sent as strings become numbers, or undefined if
 * they can't be parsed. Names become a single line without invisible characters, because they appear inside
 * sentences and beside buttons.
 */
export function readJson(text: string): unknown {
  return tidied(JSON.parse(text), numbers, false)
}

/** `isNumber` says whether the value belongs to a numeric field, directly or inside the field's array or map. */
function tidied(value: unknown, numeric: Fields, isNumber: boolean): unknown {
  if (typeof value === 'string') return isNumber ? numberIn(value) : value
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    return value
      .map(item => tidied(item, numeric, isNumber))
      .filter(item => item !== null && item !== undefined)
  }
  // Changes the object in place, because large responses are frequent.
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
