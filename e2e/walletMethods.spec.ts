/*
 * Tests adding payment methods to a wallet, and the pages on which a player manages them. Each
 * test starts with a player who has no cash and a PIN that is already set, and with just the
 * methods that it names. Addresses are removed through the service before the app opens, so that
 * the app has to ask for one. The helpers depositByCard and expectPage keep the long walk through
 * the pages short.
 */
import { expect, type Page, test } from '@playwright/test'
import { expectAccessible } from './accessible'
import { button } from './locators'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const sheet = (page: Page) => page.getByRole('dialog')

/** Creates a player whose wallet is set up, with these payment methods. */
async function playerWithWallet(methods: string[] = []) {
  // Without cash, whatever becomes ready to trade can only come from the test's own deposit.
  const player = await newPlayer({ cash: 0 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  return player
}

/**
 * Deletes whatever addresses the service lists, and does nothing if there are none. It returns the
 * same player, so that the call can be wrapped around the creation of one.
 */
async function removeAddresses(player: TestPlayer) {
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  for (const { player_address_id } of player_addresses) {
    await sendAs(player, 'POST', '/players/v1/players/addresses/address/delete', {
      player_address_id,
    })
  }
  return player
}

test.beforeEach(async ({ page }) => {
  const location = { permission: 'granted', latitude: 39.74, longitude: -104.99 }
  const device = JSON.stringify({ location })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

test('a player can paste a first card’s number with dashes, and pay without entering their address again', async ({
  page,
}) => {
  // The addresses have to be gone before the app opens, or it could offer an old one instead of
  // the address form.
  await openAs(page, await removeAddresses(await playerWithWallet()), '/wallet')
  await button(page, 'Add a payment method').click()
  await button(page, /^Credit \/ Debit Card/).click()
  await page.getByLabel('Street address').fill('9 Mill Lane')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('New York')
  await page.getByLabel('ZIP code').fill('12207')
  await button(page, 'Save address').click()

  await expect(page.getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await page.getByLabel('Card number').focus()
  // Enters the whole text at once without key presses, much as pasting does. The field has to turn
  // the dashes into spaces by itself.
  await page.keyboard.insertText('4111-1111-1111-1234')
  await expect(page.getByLabel('Card number')).toHaveValue('4111 1111 1111 1234')
  await page.getByLabel('Expires', { exact: true }).fill('04/2039')
  await page.getByLabel('CVC').fill('123')
  await button(page, 'Add card').click()
  await expect(page.getByText('Card added')).toBeVisible()
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  // Matches the first eight digits joined, with a space or with a dash. The last four may be kept,
  // because the app shows them as the card's name.
  expect(stored + page.url()).not.toMatch(/4111[ -]?1111/)

  await button(page, 'Deposit').click()
  // The card's name may appear more than once in the dialog, and Playwright refuses a locator that
  // matches several elements.
  await expect(sheet(page).getByText('VISA ****1234').first()).toBeVisible()
  // The address that was entered for the card must appear here without being typed again.
  await expect(sheet(page).getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  // The test never enters an amount, so $25 is what the dialog suggests.
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})

test('a new deposit address for cryptocurrency is shown, and can be copied', async ({
  page,
  context,
}) => {
  // Without this permission the test couldn't read back what was copied.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs(page, await playerWithWallet(['card']), '/wallet')
  await button(page, 'Add').click()
  await button(page, /^Cryptocurrency/).click()
  await page.getByRole('radio', { name: /^Base/ }).click()
  await button(page, 'Generate Deposit Address').click()
  await button(page, /^USDC on Base/).click()
  await expect(page.getByRole('heading', { name: /on Base/ })).toBeVisible()
  // The pattern covers the element's whole text: 0x and 40 hexadecimal digits, so a shortened
  // address wouldn't match.
  const address = page.getByText(/^0x[0-9a-f]{40}$/)
  await expect(address).toBeVisible()
  await button(page, 'Copy address').click()
  await expect(page.getByText('Address copied')).toBeVisible()
  // Compares with the address on the page, because a new one is generated and its value can't be
  // known in advance.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(
    await address.textContent(),
  )
})

async function depositByCard(page: Page) {
  await button(page, 'Deposit').click()
  await button(sheet(page), /^Pay with/).click()
  await button(sheet(page), /^VISA/).click()
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  // The amount is left open, so this works with whatever the dialog suggests.
  await button(sheet(page), /^Deposit \$/).click()
}

test('the pages for payment methods are accessible', async ({ page }) => {
  await openAs(page, await playerWithWallet(['card', 'crypto']), '/wallet')
  // The deposit comes first, so that the card has a transaction when its page is checked.
  await depositByCard(page)
  await button(sheet(page), 'Done').click()
  const back = () => button(page, 'Back to the wallet').click()

  await button(page, 'Add').click()
  await expectPage(page, 'Add Account')
  await button(page, /^Credit \/ Debit Card/).click()
  await expectPage(page, 'Add a card')
  await back()
  await button(page, 'Add').click()
  await button(page, /^Cryptocurrency/).click()
  await expectPage(page, 'Add Crypto Account')
  await back()
  await button(page, /^VISA/).click()
  await expect(page.getByText('Recent Transactions')).toBeVisible()
  await button(page, /^Billing Address/).click()
  // The heading is still that of the card's page, so this checks the same page with the billing
  // address opened.
  await expectPage(page, 'Recent Transactions')
  await button(page, 'New Address').click()
  await expectPage(page, 'New Address')
  await button(page, /^Set Limit/).click()
  await expectPage(page, 'Set Spending Limit')
  // This leads to the wallet and not to the card, so the card has to be opened again for the next
  // page.
  await back()
  await button(page, /^VISA/).click()
  await button(page, /^Snooze/).click()
  await expectPage(page, 'Snooze Account')
})

async function expectPage(page: Page, heading: string) {
  // Waiting for the heading makes sure that the new page is checked, and not the one before it.
  await expect(page.getByRole('heading', { name: heading })).toBeVisible()
  await expectAccessible(page)
}
