import { expect, type Locator } from '@playwright/test'
import fc from 'fast-check'

/** `SEED=7 STORIES=5000` tries 5,000 random edits from another seed. By default each run tries the same 100. */
const { SEED = 1, STORIES = 100 } = process.env

type FieldRule = {
  /** Removes the separators that the field inserts. The default keeps only digits. */
  removeSeparators?: (text: string) => string
  /** The maximum number of characters without separators. */
  maxLength: (text: string) => number
}

export const CARD_NUMBER: FieldRule = {
  // Card numbers that start with 3 have one digit less.
  maxLength: digits => (digits.startsWith('3') ? 15 : 16),
}

const digitsOf = (text: string) => text.replace(/\D/g, '')

const typing = (maxLength: number) =>
  fc.string({ unit: fc.constantFrom(...'12341234a '), maxLength, size: 'max' })

/**
 * An edit: in a field that contains `first`, `length` characters from position `from` are replaced with
 * `text`.
 */
const edit = fc.record({
  first: typing(24),
  from: fc.nat(24),
  length: fc.nat(3),
  text: typing(3),
})
type Edit = typeof edit extends fc.Arbitrary<infer Value> ? Value : never

/**
 * Edits the text of a field at random positions. The field formats its text, such as a card number, after
 * each edit. The caret must stay behind the same character, and text beyond the maximum length must be cut
 * where it was typed, not at the end of the field.
 */
export async function testRandomEdits(
  field: Locator,
  { removeSeparators = digitsOf, maxLength }: FieldRule,
) {
  const changes = fc.sample(edit, { seed: +SEED, numRuns: +STORIES })
  // All edits in one call, because a call to the page takes longer than the edits.
  for (const { typed, shown } of await field.evaluate(makeEdits, changes)) {
    const sides = typed.map(removeSeparators)
    const wanted = cutTypedText(sides, maxLength(cutTypedText(sides, maxLength('')).join('')))
    expect({ typed, shown: shown.map(removeSeparators) }).toEqual({ typed, shown: wanted })
  }
}

const cutTypedText = ([before = '', typed = '', after = '']: string[], maxLength: number) => [
  before + typed.slice(0, Math.max(0, maxLength - before.length - after.length)),
  after,
]

/**
 * Runs in the page, and makes each edit as the keyboard would. `typed` holds the text before the edit, the
 * new text, and the text after it. `shown` holds the field's text before and after the caret.
 */
function makeEdits(field: Element, changes: Edit[]) {
  const input = field as HTMLInputElement
  const sides = () => {
    const { value, selectionStart, selectionEnd } = input
    return [value.slice(0, selectionStart ?? 0), value.slice(selectionEnd ?? 0)] as const
  }
  const write = (text: string) => document.execCommand(text ? 'insertText' : 'delete', false, text)
  input.focus()
  return changes.map(({ first, from, length, text }) => {
    input.select()
    write(first)
    const start = from % (input.value.length + 1)
    input.setSelectionRange(start, start + length)
    const [before, after] = sides()
    if (text || before + after !== input.value) write(text)
    return { typed: [before, text, after], shown: sides() }
  })
}
