import { expect, type Locator } from '@playwright/test'
import fc from 'fast-check'

/** `SEED=7 STORIES=5000` makes other changes than each test run does. */
const { SEED = 1, STORIES = 100 } = process.env

type Rule = {
  /** What stays of a text, without all that the field sets between. */
  keep?: (text: string) => string
  /** How much of that it takes. */
  longest: (text: string) => number
}

export const CARD_NUMBER: Rule = {
  // One brand has a digit less.
  longest: digits => (digits.startsWith('3') ? 15 : 16),
}

const digitsOf = (text: string) => text.replace(/\D/g, '')

const typing = (maxLength: number) =>
  fc.string({ unit: fc.constantFrom(...'12341234a '), maxLength, size: 'max' })

/** In what was typed first, something gives way to something else. */
const change = fc.record({
  first: typing(24),
  from: fc.nat(24),
  length: fc.nat(3),
  text: typing(3),
})
type Change = typeof change extends fc.Arbitrary<infer Value> ? Value : never

/**
 * Changes the text of a field at random places. Each time it is to hold what its plain characters give, with the
 * caret behind the same one. What is too much is left out where it was typed.
 */
export async function mendAnywhere(field: Locator, { keep = digitsOf, longest }: Rule) {
  const changes = fc.sample(change, { seed: +SEED, numRuns: +STORIES })
  // All at once: each call of the page takes longer than they do.
  for (const { typed, shown } of await field.evaluate(type, changes)) {
    const sides = typed.map(keep)
    const wanted = fitted(sides, longest(fitted(sides, longest('')).join('')))
    expect({ typed, shown: shown.map(keep) }).toEqual({ typed, shown: wanted })
  }
}

const fitted = ([ahead = '', typed = '', behind = '']: string[], longest: number) => [
  ahead + typed.slice(0, Math.max(0, longest - ahead.length - behind.length)),
  behind,
]

/** Types as keys do. Tells what it typed between what, and what then stands before the caret and behind it. */
function type(field: Element, changes: Change[]) {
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
    const [ahead, behind] = sides()
    if (text || ahead + behind !== input.value) write(text)
    return { typed: [ahead, text, behind], shown: sides() }
  })
}
