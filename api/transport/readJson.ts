import { NUMBERS, TEXTS } from './numbers'

/** The names of fields. Other keys are data, such as an outcome's: null there says what is gone. */
const FIELD = /^[a-z]\w*$/i

const DECIMAL = /^[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?$/i

type Fields = ReadonlySet<string>
const numbers: Fields = new Set(Object.keys(NUMBERS))
const texts: Fields = new Set(Object.keys(TEXTS))
const none: Fields = new Set()

/**
 * Reads what a service says, so that whoever reads the record has one case to think of. It may write null for
 * what it leaves out elsewhere, an empty list above all, and in a list that holds nothing: here both are
 * absent. It may write a number as text: here it is a number, and absent where the text is none.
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
    } else if (typeof held === 'string' || typeof held === 'object') {
      const inner = texts.has(name) ? none : numeric
      const kept = tidied(held, inner, numeric.has(name) || (isNumber && !FIELD.test(name)))
      if (kept !== held) record[name] = kept
    }
  }
  return record
}

function numberIn(text: string): number | undefined {
  return DECIMAL.test(text) ? Number(text) : undefined
}
