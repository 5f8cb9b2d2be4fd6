import { expect, type Page, test } from '@playwright/test'
import { button } from './locators'
import { newPlayer, openAs, waitForApp } from './service'

const tour = (page: Page) => page.getByRole('dialog', { name: 'Welcome' })

test('a new player sees the welcome tour only once, even if they reload the page during it', async ({
  page,
}) => {
  await openAs(page, await newPlayer({ newcomer: true }))
  await expect(tour(page)).toBeVisible()
  await button(page, 'Next').click()
  await expect(page.getByText('Pick your look')).toBeVisible()
  // After the options for the appearance, Tab must lead to the tour's buttons, not to its hidden pages.
  const dark = page.getByRole('radio', { name: 'Dark' })
  await dark.focus()
  // The page must still slide to its final position, although a control in it has the focus.
  const centre = () => dark.boundingBox().then(box => box && box.x + box.width / 2)
  await expect.poll(centre).toBeCloseTo(390 / 2, 0)
  await page.keyboard.press('Tab')
  await expect(button(page, 'Back')).toBeFocused()
  await page.reload()
  await waitForApp(page)
  await expect(page.getByText('First steps')).toBeVisible()
  await expect(tour(page)).toHaveCount(0)

  await page.goto('/account')
  await button(page, 'Replay the welcome tour').click()
  await expect(tour(page)).toBeVisible()
  // This browser doesn't support notifications, so the tour has no button to turn them on.
  await expect(tour(page).getByText('Know when it fills')).toBeAttached()
  await expect(tour(page).getByText('Turn on notifications')).toHaveCount(0)
  await button(page, 'Skip').click()
  await expect(tour(page)).toHaveCount(0)
})
