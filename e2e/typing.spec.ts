import { expect, type Page, test } from '@playwright/test'
import fc from 'fast-check'
import { button } from './roles'
import { control, newPlayer, openAs } from './service'

/** `SEED=7 STORIES=5000 npx playwright test typing.spec.ts` makes other changes than each test run does. */
const { SEED = 1, STORIES = 100 } = process.env

type Form = {
  open: (page: Page) => Promise<unknown>
  label: string
  /** What stays of a text, without all that the field sets between. */
  keep: (text: string) => string
}

const digits = (longest: number) => (text: string) => text.replace(/\D/g, '').slice(0, longest)

const openCard = async (page: Page) => {
  const player = await newPlayer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAs(page, player, '/wallet')
  await button(page, 'Add a payment method').click()
  await button(page, /^Credit \/ Debit Card/).click()
}

const FORMS: Record<string, Form> = {
  'a phone number': {
    open: page => page.goto('/phone'),
    label: 'Phone number',
    keep: digits(10),
  },
  'a date of birth': {
    open: async page => openAs(page, await newPlayer({ dob: '' }), '/profile'),
    label: 'Date of birth',
    keep: digits(8),
  },
  'a card’s number': {
    open: openCard,
    label: 'Card number',
    // One that begins so has other groups, and a digit less.
    keep: text => digits(/^\D*3\D*4/.test(text) ? 15 : 16)(text),
  },
  'a card’s expiry': { open: openCard, label: 'Expires', keep: digits(4) },
  'a group’s code': {
    open: async page => {
      await openAs(page, await newPlayer(), '/groups')
      await button(page, 'Join').click()
    },
    label: 'Invite code',
    keep: text => text.toUpperCase(),
  },
}

const typing = (maxLength: number) => fc.string({ unit: fc.constantFrom(...'1234a '), maxLength })

/** In what was typed first, something gives way to something else. */
const change = fc.record({
  first: typing(13),
  from: fc.nat(18),
  length: fc.nat(3),
  text: typing(3),
})
type Change = typeof change extends fc.Arbitrary<infer Value> ? Value : never

/** Types as keys do. Tells what is then to stand before the caret and behind it, and what does. */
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
    return { wanted: [ahead + text, behind] as const, shown: sides() }
  })
}

for (const [name, { open, label, keep }] of Object.entries(FORMS)) {
  test(`whoever mends ${name} goes on there`, async ({ page }) => {
    await open(page)
    const field = page.getByLabel(label, { exact: true })
    await expect(field).toBeVisible()
    const kept = ([ahead, behind]: readonly [string, string]) => [keep(ahead), keep(ahead + behind)]
    const mend = async (changes: Change[]) => {
      for (const { wanted, shown } of await field.evaluate(type, changes)) {
        expect(kept(shown)).toEqual(kept(wanted))
      }
    }
    // All at once: each call of the page takes longer than they do.
    const changes = fc.array(change, { minLength: 1, maxLength: +STORIES, size: 'max' })
    await fc.assert(fc.asyncProperty(changes, mend), { seed: +SEED, numRuns: 2 })
  })
}
