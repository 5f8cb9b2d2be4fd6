import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer } from './service'

/** The first generation of the wallet's screens, which only the gallery shows. */

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 40.71, longitude: -74.01 },
})

/** Shows a screen to a player of the test's own: a new one, or one whose wallet is open. */
async function show(page: Page, screen: string, wallet?: object) {
  const { player_id, username } = await newPlayer({
    password: 'Kickoff-26',
    ...(wallet && { cash: 200 }),
  })
  if (wallet) await control('/payments', { player_id, ...wallet })
  await page.goto(`/wallet?screen=${screen}`)
  await page.getByLabel('Player').fill(username)
  await button(page, 'Enter').click()
}

const WALLET = { pin: '2468', methods: ['bank', 'card'] }

const PIN = 'a1!'
const CARD = '4242424242424242'

test('a new player goes from the terms to a first deposit, a bank and the limits', async ({
  page,
}) => {
  test.slow()
  // Nobody waits for the bank as long as the wallet does.
  await page.clock.install()
  await show(page, 'WalletWalkthrough')

  await page.getByRole('checkbox').click()
  await button(page, 'Accept & Continue').click()
  await page.getByLabel('Enter PIN').fill(PIN)
  await button(page, 'Continue').click()
  await page.getByLabel('Confirm PIN').fill('a1?')
  await button(page, 'Set PIN').click()
  await expect(page.getByText('PINs do not match. Please try again.')).toBeVisible()
  await page.getByLabel('Enter PIN').fill(PIN)
  await button(page, 'Continue').click()
  await page.getByLabel('Confirm PIN').fill(PIN)
  await button(page, 'Set PIN').click()

  await button(page, 'Add Payment Method').click()
  await expect(page.getByText('Cryptocurrency')).toBeHidden()
  await button(page, /^Credit/).click()
  await addCard(page)
  await page.getByLabel('Amount').fill('40')
  await button(page, 'Review Deposit').click()
  await page.getByLabel('CVV (3 digits)').fill('123')
  for (const consent of await page.getByRole('checkbox').all()) await consent.click()
  await button(page, 'Pay $41.80').click()
  await expect(page.getByText('Your transaction of $41.80 has been submitted.')).toBeVisible()
  await button(page, 'Close').click()

  await button(page, 'Link via Plaid').click()
  await button(page, /^Sam Rivers/).click()
  await button(page, 'Start Account Link').click()
  const opened = page.waitForEvent('popup')
  await button(page, 'Finish with Plaid').click()
  await button(await opened, 'Link this account').click()
  await page.clock.fastForward('00:20')
  await expect(page.getByText('Account Linked')).toBeVisible()
  await button(page, 'Close').click()

  await expect(page.getByText("You're All Set!")).toBeVisible()
  await expect(page.getByText('Current Balance').locator('..')).toContainText('$40.00')
  await button(page, 'Start Trading!').click()
  await expect(page.getByText('Set-up complete')).toBeVisible()
  expect(await control('/audit')).toMatchObject({ balanced: true })
  const kept = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  expect(kept + page.url()).not.toMatch(new RegExp(`${PIN}|${CARD}`))
})

async function addCard(page: Page) {
  await page.getByLabel('Card Number').fill(CARD)
  await page.getByLabel('Expiry (MM)').fill('8')
  await page.getByLabel('Expiry (YYYY)').fill(String(new Date().getFullYear() + 2))
  await page.getByLabel('CVV (3 digits)').fill('123')
  await button(page, 'New Address').click()
  await page.getByLabel('Name', { exact: true }).fill('Sam Rivers')
  await page.getByLabel('Street').fill('1 Pier Road')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('NY')
  await page.getByLabel('ZIP Code').fill('12207')
  await button(page, 'Save Address').click()
  await button(page, 'Add Card').click()
}

test('a bank typed in by hand has to be the player’s own', async ({ page }) => {
  await show(page, 'AddACHForm', WALLET)
  await expect(button(page, /^Sam Rivers/)).toBeVisible()
  await button(page, 'Whose account it has to be').click()
  await expect(page.getByText(/^Accounts must be in your name/)).toBeVisible()
  await button(page, 'OK').click()
  await expect(page.getByText(/^Accounts must be in your name/)).toBeHidden()

  await page.getByLabel('Bank Name').fill('Harbor Bank')
  await page.getByLabel('Routing Number').fill('021-000-031')
  await expect(page.getByText('Routing number is not valid')).toBeVisible()
  await page.getByLabel('Routing Number').fill('021-000-021')
  await page.getByLabel('Account Number').fill('123456789')
  await page.getByRole('checkbox').click()
  await expect(button(page, 'Add Bank Account')).toBeDisabled()
  await button(page, /^Sam Rivers/).click()
  await button(page, 'Add Bank Account').click()
  await expect(page.getByText('To be stored')).toBeVisible()
})

test('a returning player unlocks the wallet, brings money in and takes some out', async ({
  page,
}) => {
  await show(page, 'Wallet', WALLET)
  await page.getByPlaceholder('Enter PIN').fill('2468')
  await button(page, 'Unlock').click()

  await page.getByText('Add funds').click()
  await page.getByRole('radio', { name: /^VISA/ }).click()
  await page.getByLabel('Amount').fill('40')
  await button(page, 'Review Deposit').click()
  await page.getByLabel('CVV (3 digits)').fill('123')
  for (const consent of await page.getByRole('checkbox').all()) await consent.click()
  await button(page, /^Pay \$4/).click()
  await button(page, 'Close').click()

  await page.getByText('Cash out').click()
  await page.getByLabel('Amount').fill('500')
  await expect(page.getByText('Amount exceeds your withdrawable balance')).toBeVisible()
  await expect(button(page, 'Review Withdrawal')).toBeDisabled()
  await page.getByLabel('Amount').fill('50')
  await button(page, 'Review Withdrawal').click()
  await expect(button(page, 'Withdraw $50.00')).toBeVisible()
  for (const consent of await page.getByRole('checkbox').all()) await consent.click()
  await button(page, 'Withdraw $50.00').click()
  await page.getByLabel('PIN', { exact: true }).fill('2468')
  await button(page, 'Confirm').click()
  // Its own "Close" takes the withdrawal back.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, 'Close').click()

  await page.getByRole('tab', { name: 'History' }).click()
  await expect(page.getByRole('button', { name: /Deposit.*\$41\.80/ })).toBeVisible()
  await page.getByRole('button', { name: /Withdrawal.*\$50\.00/ }).click()
  await expect(page.getByText('Transaction Details')).toBeVisible()
  expect(await control('/audit')).toMatchObject({ balanced: true })
})
