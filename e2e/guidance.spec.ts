import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { appIsHere, control, newPlayer, openAs, writeAnswered } from './service'

const tour = (page: Page) => page.getByRole('dialog', { name: 'Welcome' })
const tip = (page: Page) => page.getByText('Prices are cents, and cents are odds.')

test('a new player meets the tour once, also when it is left by a reload', async ({ page }) => {
  await openAs(page, await newPlayer({ newcomer: true }))
  await expect(tour(page)).toBeVisible()
  await button(page, 'Next').click()
  await expect(page.getByText('Pick your look')).toBeVisible()
  // Past the three looks lie the tour's own buttons, not those of its other pages.
  const dark = page.getByRole('radio', { name: 'Dark' })
  await dark.focus()
  // The page goes on to its place all the same.
  const centre = () => dark.boundingBox().then(box => box && box.x + box.width / 2)
  await expect.poll(centre).toBeCloseTo(390 / 2, 0)
  await page.keyboard.press('Tab')
  await expect(button(page, 'Back')).toBeFocused()
  await page.reload()
  await appIsHere(page)
  await expect(page.getByText('First steps')).toBeVisible()
  await expect(tour(page)).toHaveCount(0)

  await page.goto('/account')
  await button(page, 'Replay the welcome tour').click()
  await expect(tour(page)).toBeVisible()
  await button(page, 'Skip').click()
  await expect(tour(page)).toHaveCount(0)
})

test('a failed first read does not bring the tour to a player who knows it', async ({ page }) => {
  const player = await newPlayer()
  await control('/faults', {
    player_id: player.player_id,
    path: '/players/v1/guidance/me',
    method: 'GET',
    status: 503,
    times: 3,
  })
  await openAs(page, player)
  await expect(page.getByText('Popular now')).toBeVisible()
  await expect(tour(page)).toHaveCount(0)
})

test('tips go once they are known, and come back when asked for', async ({ page }) => {
  await openAs(page, await newPlayer({ newcomer: true }))
  await button(page, 'Skip').click()
  await expect(tip(page)).toBeVisible()
  await button(page, 'I know my way around').click()
  await expect(tip(page)).toHaveCount(0)
  await expect(page.getByText('First steps')).toHaveCount(0)

  await page.goto('/account/guide')
  await button(page, 'Show tips again').click()
  await expect(page.getByText('Tips are back on')).toBeVisible()
  await page.goto('/markets')
  await appIsHere(page)
  await expect(tip(page)).toBeVisible()
  const dismissed = writeAnswered(page, '/guidance/me', 'dismissedAt')
  await button(page, 'Dismiss this tip').click()
  await expect(tip(page)).toHaveCount(0)
  await dismissed
  await page.reload()
  await appIsHere(page)
  await expect(page.getByText('First steps')).toBeVisible()
  await expect(tip(page)).toHaveCount(0)
})

test('a visitor’s welcome can be put away, and opened again', async ({ page }) => {
  await page.goto('/markets')
  await expect(button(page, 'Claim it — sign up')).toBeVisible()
  await button(page, 'Dismiss').click()
  await expect(button(page, 'What is Quorvex?')).toBeVisible()
  await page.reload()
  await button(page, 'What is Quorvex?').click()
  await expect(page.getByText('No sportsbook')).toBeVisible()
})

test('a reward is claimed once, for exactly what it says', async ({ page }) => {
  const player = await newPlayer({ promo: 2.5, referral_code: 'kickoff' })
  await openAs(page, player)
  await button(page, 'You have a referral reward to claim').click()
  await expect(page.getByText('Worth 10.00')).toBeVisible()
  await button(page, 'Claim my reward').click()
  await expect(page.getByText('YOUR REWARD', { exact: true })).toBeVisible()
  await button(page, 'Start trading').click()
  await page.getByTestId('balance-pill').click()
  await expect(page.getByTestId('balance-promo')).toContainText('12.50')
  await expect(button(page, 'You have a referral reward to claim')).toHaveCount(0)
})
