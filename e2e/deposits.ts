import type { Page } from '@playwright/test'
import { button } from './locators'
import { control, openAs, type TestPlayer } from './service'

/** Fills in a deposit of $25 with PayPal. Returns the button that sends it. */
export async function fillInDeposit(page: Page, player: TestPlayer) {
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['card'] })
  await openAs(page, player, '/wallet')
  await button(page, 'Deposit').click()
  const sheet = page.getByRole('dialog')
  await button(sheet, /^Pay with/).click()
  await button(sheet, /PayPal/).click()
  await sheet.getByRole('checkbox').click()
  return button(sheet, 'Deposit $25.00')
}
