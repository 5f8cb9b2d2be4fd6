import { expect, type Locator, type Page, test } from '@playwright/test'
import { control, newPlayer, sendAs, signIn, type TestPlayer } from './service'

const button = (place: Page | Locator, name: string | RegExp) =>
  place.getByRole('button', { name, exact: true })
const sheet = (page: Page) => page.getByRole('dialog')

/** A verified player whose wallet is open. */
async function playerWithWallet(methods: string[] = []) {
  const player = await newPlayer({ cash: 0 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  return player
}

async function withoutAddress(player: TestPlayer) {
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  for (const { player_address_id } of player_addresses) {
    await sendAs(player, 'POST', '/players/v1/players/addresses/address/delete', {
      player_address_id,
    })
  }
  return player
}

test.beforeEach(async ({ page }) => {
  const place = { permission: 'granted', latitude: 39.74, longitude: -104.99 }
  const device = JSON.stringify({ location: place })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

test('a first card, pasted with dashes, pays without a second question about the address', async ({
  page,
}) => {
  await signIn(page, await withoutAddress(await playerWithWallet()), '/wallet')
  await button(page, 'Add a payment method').click()
  await button(page, /^Credit \/ Debit Card/).click()
  await page.getByLabel('Street address').fill('9 Mill Lane')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('New York')
  await page.getByLabel('ZIP code').fill('12207')
  await button(page, 'Save address').click()

  await expect(page.getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await page.getByLabel('Card number').focus()
  await page.keyboard.insertText('4111-1111-1111-1234')
  await expect(page.getByLabel('Card number')).toHaveValue('4111 1111 1111 1234')
  await page.getByLabel('Expires').fill('04/2039')
  await page.getByLabel('CVC').fill('123')
  await button(page, 'Add card').click()
  await expect(page.getByText('Card added')).toBeVisible()

  await button(page, 'Deposit').click()
  await expect(sheet(page).getByText('VISA ****1234').first()).toBeVisible()
  await expect(sheet(page).getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})
