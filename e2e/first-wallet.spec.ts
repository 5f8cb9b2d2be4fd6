/*
 * Takes one new player through the whole walkthrough in a browser: terms, PIN, card deposit, bank
 * link and closing screen. Each step starts from the screen that the one before it left open, so
 * the steps can't be reordered. The form for the card and its address is filled in by a helper
 * that leaves the page ready for the amount. At the end the balance, the service's audit and the
 * browser's storage are checked.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './locators'
import { CARD_NUMBER, testRandomEdits } from './randomEdits'
import { control, newPlayer } from './service'

// These tests cover the first generation of the wallet's screens, which only the gallery shows.

test.use({
  permissions: ['geolocation'],
  geolocation: { latitude: 40.71, longitude: -74.01 },
})

/**
 * The last check puts this into a regular expression without escaping it. A PIN with a character
 * such as ? or + would change what that check looks for.
 */
const PIN = 'a1!'
const CARD = '4242424242424242'

test('a new player can accept the terms, set a PIN, make a first deposit and link a bank', async ({
  page,
}) => {
  test.slow()
  // The wallet waits a while before it asks whether the bank is linked. A fake clock skips that time.
  await page.clock.install()
  const { username } = await newPlayer({ password: 'Kickoff-26' })
  await page.goto('/wallet?screen=WalletWalkthrough')
  await page.getByLabel('Player').fill(username)
  await button(page, 'Enter').click()

  await page.getByRole('checkbox').click()
  await button(page, 'Accept & Continue').click()
  await page.getByLabel('Enter PIN').fill(PIN)
  await button(page, 'Continue').click()
  // Differs from the PIN in its last character only. After the mismatch the player has to enter
  // both PINs again, not just the second.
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
  // all() doesn't wait for elements: it returns the checkboxes that exist now. The CVV field
  // filled just before shows that the review form is already there.
  for (const consent of await page.getByRole('checkbox').all()) await consent.click()
  // The 40 entered plus 1.80 on top. Only the 40 reaches the balance, which is checked as $40.00
  // below.
  await button(page, 'Pay $41.80').click()
  await expect(page.getByText('Your transaction of $41.80 has been submitted.')).toBeVisible()
  await button(page, 'Close').click()

  await button(page, 'Link via Plaid').click()
  await button(page, /^Sam Rivers/).click()
  await button(page, 'Start Account Link').click()
  // Waits for the popup from before the click, as the event could otherwise pass unheard.
  const opened = page.waitForEvent('popup')
  await button(page, 'Finish with Plaid').click()
  await button(await opened, 'Link this account').click()
  // Twenty seconds of the page's time. This works only because the clock was installed before the
  // page was opened.
  await page.clock.fastForward('00:20')
  await expect(page.getByText('Account Linked')).toBeVisible()
  await button(page, 'Close').click()

  await expect(page.getByText("You're All Set!")).toBeVisible()
  await expect(page.getByText('Current Balance').locator('..')).toContainText('$40.00')
  await button(page, 'Start Trading!').click()
  await expect(page.getByText('Set-up complete')).toBeVisible()
  expect(await control('/audit')).toMatchObject({ balanced: true })
  // Read after the whole flow, so that anything an earlier step left in storage is still found.
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  expect(stored + page.url()).not.toMatch(new RegExp(`${PIN}|${CARD}`))
})

async function addCard(page: Page) {
  await button(page, 'Whose card it may be').click()
  await expect(page.getByText(/^Cards must be in your name/)).toBeVisible()
  await button(page, 'OK').click()
  await expect(page.getByText(/^Cards must be in your name/)).toBeHidden()
  // Leaves arbitrary text in the field, which the fill on the next line replaces.
  await testRandomEdits(page.getByLabel('Card Number'), CARD_NUMBER)
  await page.getByLabel('Card Number').fill(CARD)
  await page.getByLabel('Expiry (MM)').fill('8')
  // Two years ahead, so that the card is valid in whichever month the test runs.
  await page.getByLabel('Expiry (YYYY)').fill(String(new Date().getFullYear() + 2))
  await page.getByLabel('CVV (3 digits)').fill('123')
  await button(page, 'New Address').click()
  // Labels match on part of their text by default, so a plain “Name” could also find a longer
  // label.
  await page.getByLabel('Name', { exact: true }).fill('Sam Rivers')
  await page.getByLabel('Street').fill('1 Pier Road')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('NY')
  await page.getByLabel('ZIP Code').fill('12207')
  await button(page, 'Save Address').click()
  await button(page, 'Add Card').click()
}
