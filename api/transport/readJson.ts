import { NUMBER_FIELDS, TEXT_FIELDS } from './numberFields'

/**
 * Matches the names of fields. Other keys are those of maps, such as the key of an outcome ("team:1:…"). In a
 * map, null means that the entry was removed, so it isn't changed to undefined.
 */
const FIELD_NAME = /^[a-z]\w*$/i

const DECIMAL = /^[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?$/i

/** Invisible characters, some of which reverse the direction of the text around them. */
const INVISIBLE = /[\u061c\u200b\u200e\u200f\u202a-\u202e\u2060-\u2069\ufeff]/g
const LINE_BREAKS = /[\n-\r\u0085\u2028\u2029]+/g

type FieldNames = ReadonlySet<string>
const numberFields: FieldNames = new Set(Object.keys(NUMBER_FIELDS))
const textFields: FieldNames = new Set(Object.keys(TEXT_FIELDS))
const noFields: FieldNames = new Set()
/** Fields that hold names and titles. Many of them are chosen by players. */
const nameFields: FieldNames = new Set([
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
  return normalise(JSON.parse(text), numberFields, false)
}

/** `isNumber`: whether the value belongs to a numeric field, directly or inside the field's array or map. */
function normalise(value: unknown, numeric: FieldNames, isNumber: boolean): unknown {
  if (typeof value === 'string') return isNumber ? parseNumber(value) : value
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) {
    return value
      .map(item => normalise(item, numeric, isNumber))
      .filter(item => item !== null && item !== undefined)
  }
  // Changes the object in place, because large responses are frequent.
  const record = value as Record<string, unknown>
  for (const name in record) {
    const content = record[name]
    if (content === null) {
      if (FIELD_NAME.test(name)) record[name] = undefined
    } else if (typeof content === 'string' && nameFields.has(name)) {
      record[name] = toSingleLine(content)
    } else if (typeof content === 'string' || typeof content === 'object') {
      const inner = textFields.has(name) ? noFields : numeric
      const normalised = normalise(
        content,
        inner,
        numeric.has(name) || (isNumber && !FIELD_NAME.test(name)),
      )
      if (normalised !== content) record[name] = normalised
    }
  }
  return record
}

export function toSingleLine(name: string): string {
  return name.replace(INVISIBLE, '').replace(LINE_BREAKS, ' ').trim()
}

function parseNumber(text: string): number | undefined {
  return DECIMAL.test(text) ? Number(text) : undefined
}
