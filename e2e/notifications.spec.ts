/*
 * Tests the list of notifications and the push messages to a device. Notifications are created
 * directly in the service, then the app is used as a player would use it. The tests cover reading
 * and archiving, loading a long list while scrolling fast, and signing out without a connection.
 * Where a request matters, the test starts waiting for it before the action that triggers it.
 */
import { expect, test } from '@playwright/test'
import { button } from './locators'
import { control, newPlayer, openAs, waitForWrite } from './service'

const notify = (player_id: string, title: string) =>
  control('/notifications', { player_id, title, category: 'trading.fills' }, 'POST')

test('notifications can be marked as read one by one or all at once, and stay archived after a reload', async ({
  page,
}) => {
  const player = await newPlayer()
  for (const title of ['First', 'Second', 'Third']) await notify(player.player_id, title)
  await openAs(page, player, '/notifications')
  await button(page, 'Third. unread').click()
  await expect(page.getByText('2 unread')).toBeVisible()
  await button(page, 'Mark all read').click()
  await expect(page.getByText('You are all caught up')).toBeVisible()

  // Holding the button for 600 ms selects the first notification instead of opening it. After
  // that, a short press adds the second one, hence "Archive 2".
  await button(page, 'First').click({ delay: 600 })
  await button(page, 'Second').click()
  const archived = waitForWrite(page, '/notifications/archive')
  await button(page, 'Archive 2').click()
  await expect(button(page, 'First')).toHaveCount(0)
  // The rows can disappear before the service has answered. Reloading at that moment could cut the
  // request off.
  await archived
  await page.reload()
  await expect(button(page, 'Third')).toBeVisible()
  await expect(button(page, 'Second')).toHaveCount(0)
})

test('a player who scrolls to the end at once still gets all notifications, in order', async ({
  page,
}) => {
  const player = await newPlayer()
  // Counts down, so that "News 1" is the newest and stands at the top. Down the page the numbers
  // then rise to 36.
  for (let number = 36; number > 0; number--) await notify(player.player_id, `News ${number}`)
  const path = '/players/v2/notifications?'
  // Slows down the list's requests, so that the player reaches the end while more notifications
  // are still loading.
  await control('/faults', { player_id: player.player_id, path, delay_ms: 1_000, times: 3 })
  await openAs(page, player, '/notifications')
  await expect(button(page, 'News 1. unread')).toBeVisible()
  await button(page, 'News 1. unread').hover()
  await page.mouse.wheel(0, 10_000)
  await expect(page.getByText('That is everything')).toBeVisible()
  await page.mouse.wheel(0, 10_000)
  await expect(button(page, 'News 36. unread')).toBeVisible()

  // The rows must also be sorted in the DOM, because Tab and screen readers follow its order.
  await page.mouse.wheel(0, -1_200)
  await expect(button(page, 'News 20. unread')).toBeInViewport()
  const rows = await button(page, /^News /).allTextContents()
  const numbers = rows.map(text => Number(/News (\d+)/.exec(text)?.[1]))
  // Sorts a copy, because `sort` changes the array itself. The comparison is numeric: as text, 10
  // would come before 2.
  expect(numbers).toEqual([...numbers].sort((one, other) => one - other))
})

test('a device that was offline at sign-out gets no more push notifications once it can reach the service', async ({
  page,
}) => {
  const script = JSON.stringify({ push: { permission: 'granted', token: 'token' } })
  await page.addInitScript(text => localStorage.setItem('scripted-device', text), script)
  const player = await newPlayer()
  // Each call sends another notification before it counts. A device that is still registered would
  // therefore raise the count from 1 to 2 on the second call.
  const countPushes = async () => {
    await notify(player.player_id, 'News')
    const path = `/device-pushes?player_id=${player.player_id}`
    return (await control<{ pushes: object[] }>(path)).pushes.length
  }
  const waitForDeviceRequest = (method: string) =>
    page.waitForResponse(
      response =>
        response.url().includes('/notifications/devices') && response.request().method() === method,
    )

  const registration = waitForDeviceRequest('POST')
  await openAs(page, player, '/account')
  await registration
  const calls = /notifications\/devices|token\/refresh/
  // Neither removing the device nor refreshing the token gets through, so the service still knows
  // the device after the sign-out.
  await page.route(calls, route => route.abort())
  await page.getByTestId('account-sign-out').click()
  await expect(page.getByText('Signed out.').last()).toBeVisible()
  expect(await countPushes()).toBe(1)

  await page.unroute(calls)
  const removal = waitForDeviceRequest('DELETE')
  // With the connection back, starting the app again must send the removal that failed before.
  await page.reload()
  await removal
  expect(await countPushes()).toBe(1)
})
