/** The names of fields. Other keys are data, such as an outcome's: null there says what is gone. */
const FIELD = /^[a-z]\w*$/i

/**
 * Reads what a service says. It may write null for a field that it leaves out elsewhere, an empty list
 * above all: here both are absent, so that whoever reads the record has one case to think of.
 */
export function readJson(text: string): unknown {
  const answer: unknown = JSON.parse(text)
  // Most answers hold none, and long ones come often.
  if (text.includes('null')) dropNulls(answer)
  return answer
}

function dropNulls(value: unknown) {
  if (Array.isArray(value)) value.forEach(dropNulls)
  else if (typeof value === 'object' && value !== null) {
    const record = value as Record<string, unknown>
    for (const key of Object.keys(record)) {
      if (record[key] !== null) dropNulls(record[key])
      else if (FIELD.test(key)) record[key] = undefined
    }
  }
}
