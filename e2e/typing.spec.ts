/*
 * Makes random edits in the formatted text fields and checks that the caret stays where the player
 * is typing. `FORMS` tells how to reach each field and which rule its text follows, and the loop
 * at the end turns each entry into a test around `testRandomEdits`.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './locators'
import { CARD_NUMBER, testRandomEdits } from './randomEdits'
import { control, newPlayer, openAs } from './service'

const openCard = async (page: Page) => {
  const player = await newPlayer()
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAs(page, player, '/wallet')
  await button(page, 'Add a payment method').click()
  await button(page, /^Credit \/ Debit Card/).click()
}

/**
 * The rule's type is taken from `testRandomEdits` itself, so an entry can't drift from what that
 * function accepts.
 */
type Form = Parameters<typeof testRandomEdits>[1] & {
  open: (page: Page) => Promise<unknown>
  label: string
}

const FORMS: Record<string, Form> = {
  'a phone number': {
    open: page => page.goto('/phone'),
    label: 'Phone number',
    maxLength: () => 10,
  },
  'a date of birth': {
    open: async page => openAs(page, await newPlayer({ dob: '' }), '/profile'),
    label: 'Date of birth',
    maxLength: () => 8,
  },
  'a card number': { open: openCard, label: 'Card number', ...CARD_NUMBER },
  'a card’s expiry date': { open: openCard, label: 'Expires', maxLength: () => 4 },
  'a group’s invite code': {
    open: async page => {
      await openAs(page, await newPlayer(), '/groups')
      await button(page, 'Join').click()
    },
    label: 'Invite code',
    // Letters typed in lower case count as correct when the field shows them as capitals.
    removeSeparators: text => text.toUpperCase(),
    maxLength: () => 16,
  },
}

// What remains after `open` and `label` is the rule, passed on unchanged.
for (const [name, { open, label, ...rule }] of Object.entries(FORMS)) {
  test(`the caret keeps its position while a player corrects ${name}`, async ({ page }) => {
    await open(page)
    const field = page.getByLabel(label, { exact: true })
    await expect(field).toBeVisible()
    await testRandomEdits(field, rule)
  })
}
