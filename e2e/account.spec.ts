/*
 * Drives several tabs of one browser context to check that signing out or in on one of them
 * reaches the others, and that the profile wizard ends at the markets when it was opened from the
 * account settings. The players are made fresh through the service helpers, and their distinct
 * cash balances show whose data a tab displays.
 */
import { expect, test } from '@playwright/test'
import { button } from './locators'
import { newPlayer, openAs, signIn } from './service'

test('every browser tab follows when a player signs out or in, and shows nothing of the last one', async ({
  page,
  context,
}) => {
  const rival = await newPlayer()
  await openAs(page, await newPlayer({ cash: 77.25 }), `/h2h/${rival.player_id}`)
  await button(page, /^Challenge /).click()
  const challengeHint = page.getByText(/^Pick a market to challenge/)
  await expect(challengeHint).toBeVisible()
  await button(page, 'You').click()
  await page.getByText('Account', { exact: true }).click()
  const [other, form] = [await context.newPage(), await context.newPage()]
  await other.goto('/portfolio')
  await form.goto('/sign-in')
  await form.getByLabel('Username, email or phone').fill('somebody')
  await expect(other.getByTestId('balance-pill')).toHaveText('$77.25')
  await page.getByTestId('account-sign-out').click()
  await expect(button(other, 'Sign in')).toBeVisible()
  await expect(page).toHaveURL('/markets')
  await expect(other.getByText('77.25')).toHaveCount(0)
  // What was typed must go too: this tab stood at the sign-in page with "somebody" filled in when
  // the player signed out elsewhere.
  await expect(form.getByLabel('Username, email or phone')).toHaveValue('')

  await signIn(page, await newPlayer({ cash: 41.5 }))
  await expect(other.getByTestId('balance-pill')).toHaveText('$41.50')
  // The challenge that the first player began must not carry over to the second.
  await expect(challengeHint).toHaveCount(0)
})

test('"Start playing" leads to the markets when the account settings opened the profile wizard', async ({
  page,
}) => {
  await openAs(page, await newPlayer({ password: '' }), '/account')
  await button(page, 'Add a password').click()
  await button(page, 'Skip for now').click()
  await button(page, 'Finish').click()
  await button(page, 'Start playing').click()
  await expect(page).toHaveURL('/markets')
})
