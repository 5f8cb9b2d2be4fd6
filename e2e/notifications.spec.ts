import { expect } from '@playwright/test'
import { test } from './ownService'
import { button } from './roles'
import { control, newPlayer, openAs, writeAnswered } from './service'

type News = { title: string; category: string; importance?: string; link?: object; body?: string }

const tell = (player_id: string, news: News) =>
  control('/notifications', { player_id, ...news }, 'POST')

const fill = (title: string): News => ({ title, category: 'trading.fills' })

test('what is urgent interrupts, and joins only the lists it belongs to', async ({ page }) => {
  const player = await newPlayer()
  await tell(player.player_id, { title: 'Deposit received', category: 'account.money' })
  await openAs(page, player, '/notifications')
  await expect(page.getByText('1 unread')).toBeVisible()
  await button(page, 'Wallet').click()
  await expect(page.getByText('Deposit received')).toBeVisible()

  const urgent = {
    title: 'You came 2nd',
    category: 'contests.results',
    importance: 'high',
    link: { pathname: '/portfolio' },
  }
  await tell(player.player_id, urgent)
  await expect(page.getByText('2 unread')).toBeVisible()
  const row = page.getByRole('button', { name: 'You came 2nd', exact: true })
  await expect(row).toHaveCount(0)
  await button(page, 'All').click()
  await expect(row).toBeVisible()

  // On a slow machine the first toast has gone by now.
  await tell(player.player_id, { ...urgent, title: 'You came 1st' })
  await button(page, 'View').first().click()
  await expect(page).toHaveURL('/portfolio')
})

test('rows are read one by one or all at once, and archived for good', async ({ page }) => {
  const player = await newPlayer()
  for (const title of ['First', 'Second', 'Third']) await tell(player.player_id, fill(title))
  await openAs(page, player, '/notifications')
  await button(page, 'Third').click()
  await expect(page.getByText('2 unread')).toBeVisible()
  await button(page, 'Mark all read').click()
  await expect(page.getByText('You are all caught up')).toBeVisible()

  await button(page, 'First').click({ delay: 600 })
  await button(page, 'Second').click()
  const archived = writeAnswered(page, '/notifications/archive')
  await button(page, 'Archive 2').click()
  await expect(button(page, 'First')).toHaveCount(0)
  await archived
  await page.reload()
  await expect(button(page, 'Third')).toBeVisible()
  await expect(button(page, 'Second')).toHaveCount(0)
})

test('whoever scrolls to the end at once still gets all of it', async ({ page }) => {
  const player = await newPlayer()
  for (let place = 36; place > 0; place--) await tell(player.player_id, fill(`News ${place}`))
  const path = '/players/v2/notifications?'
  await control('/faults', { player_id: player.player_id, path, delay_ms: 1_000, times: 3 })
  await openAs(page, player, '/notifications')
  await expect(button(page, 'News 1')).toBeVisible()
  await button(page, 'News 30').scrollIntoViewIfNeeded()
  await expect(button(page, 'News 36')).toBeVisible()
  await expect(page.getByText('That is everything')).toBeVisible()
})

test('a refused archive brings its rows back, and says why', async ({ page }) => {
  const player = await newPlayer()
  await tell(player.player_id, fill('First'))
  await openAs(page, player, '/notifications')
  await control('/faults', {
    player_id: player.player_id,
    path: '/players/v2/notifications/archive',
    status: 409,
    body: { message: 'The archive is closed.' },
    times: 1,
  })
  await button(page, 'First').click({ delay: 600 })
  await button(page, 'Archive 1').click()
  await expect(page.getByText('Could not archive — The archive is closed.')).toBeVisible()
  await expect(button(page, 'First')).toBeVisible()
})

test('quiet hours take both ends, and stay while a switch beside them is saved', async ({
  page,
}) => {
  await openAs(page, await newPlayer(), '/account/notifications')
  const from = page.getByLabel('From')
  await from.fill('22:00')
  await button(page, 'Save quiet hours').click()
  await expect(page.getByText('Set both a start and an end, or clear both')).toBeVisible()

  const push = page.getByRole('switch', { name: 'Unmatched orders push' })
  await push.click()
  await expect(push).not.toBeChecked()
  await expect(from).toHaveValue('22:00')

  await page.getByLabel('To', { exact: true }).fill('07:00')
  await button(page, 'Save quiet hours').click()
  await expect(page.getByText('Saved').first()).toBeVisible()
  await expect(page.getByText(/^Times are in /)).toBeVisible()
  await page.reload()
  await expect(from).toHaveValue('22:00')
  await expect(page.getByLabel('To', { exact: true })).toHaveValue('07:00')
  await expect(push).not.toBeChecked()
})
