/*
 * Trades on the exchange through the page, while other players' orders come straight from the
 * service. A bid on one side of a game shows up as a price on the other side, and the two add up
 * to 100 cents: a bid of 0.6 on the home team offers the away team at 40. The tests interrupt an
 * order, a session or the connection midway, then check that the page agrees with the service
 * again.
 */
import { expect, type Page, test } from '@playwright/test'
import { bid, buy, gameOnBoard } from './games'
import { button, confirmOrder } from './locators'
import { control, enterPassword, newPlayer, openAs } from './service'

const DENVER = { latitude: 39.74, longitude: -104.99 }

test.use({ geolocation: DENVER, permissions: ['geolocation'] })

// After each test, the service's ledger must still add up.
test.afterEach(async () => expect(await control('/audit')).toMatchObject({ balanced: true }))

const seeCash = (page: Page, amount: string) =>
  expect(page.getByTestId('balance-pill')).toHaveAccessibleName(
    `Cash, ${amount} available. Open your wallet`,
  )

const PLACE_ORDER = '**/markets/v2/orders/order/place'

test('an order is paid once, even if its ticket is closed or the page reloaded before the response', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await seeCash(page, '$100.00')
  let release = () => {}
  let taken = 0
  await page.route(PLACE_ORDER, async route => {
    // The service handles the order here, before the page hears of it. `taken` therefore counts
    // orders that the service has answered, and `release` is already set when a poll sees the new
    // count.
    const response = await route.fetch()
    taken += 1
    await new Promise<void>(resolve => {
      release = resolve
    })
    await route.fulfill({ response }).catch(() => undefined)
  })
  const order = async (unit: string) => {
    const price = button(page, new RegExp(`^${away} to win at 40 cents`))
    // While the last ticket is still closing, a press on its price would only deselect it.
    await expect(price).toHaveAttribute('aria-pressed', 'false')
    await price.click()
    await button(page, unit).click()
    await confirmOrder(page)
    await expect(page.getByText('Sending your order')).toBeVisible()
  }

  await order('1x your unit size, $10')
  await button(page, 'Close').first().click()
  await expect(page.getByText('Sending your order')).toBeHidden()
  await expect.poll(() => taken).toBe(1)
  release()
  await seeCash(page, '$90.00')

  await order('2x your unit size, $20')
  await expect.poll(() => taken).toBe(2)
  // The second response is never released, so the $70.00 (90 - 20) can only come from what the
  // service has stored.
  await page.reload()
  await seeCash(page, '$70.00')
})

test('an order that couldn’t be cancelled because the session had ended is still open after signing in', async ({
  page,
}) => {
  const { game } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  const id = await buy(player, game, ['Winner', 'home'], 0.4, 10)
  await openAs(page, player, `/portfolio/order/${id}`)
  const cancel = button(page, 'Cancel order')
  await cancel.click()
  // The session ends between opening the dialog and confirming in it, so the page still looks
  // signed in when the cancellation is sent.
  await control('/tokens', { player_id: player.player_id, action: 'revoke' })
  await button(page.getByRole('dialog'), 'Cancel order').click()
  await button(page, 'Sign in / Sign up').click()
  await button(page, 'Sign in with a password').click()
  await enterPassword(page, player)
  await expect(cancel).toBeVisible()
})

test('two players can trade with each other, and each sees the other’s order', async ({
  page,
  browser,
}) => {
  const { game, away, home, board } = await gameOnBoard()
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  // A context has its own storage, which lets both players be signed in at the same time.
  const context = await browser.newContext({ geolocation: DENVER, permissions: ['geolocation'] })
  const othersPage = await context.newPage()
  await openAs(page, player, board)
  await openAs(othersPage, other, `/markets/${game.contest_id}`)
  // No price is on offer yet, so the 70 cents that this page shows later must come from the first
  // player's order.
  await expect(button(othersPage, `${home} to win, set your price`)).toBeVisible()

  await button(page, `${away} to win, set your price`).click()
  await button(page, 'Your price: 50. Edit').click()
  // Two backspaces remove both digits of the 50 before 30 is typed.
  for (const key of ['Backspace', 'Backspace', '3', '0', 'Enter']) await page.keyboard.press(key)
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('Unfilled — working at 30¢').first()).toBeVisible()
  await button(page, 'Done').click()

  await button(othersPage, `${home} to win at 70 cents`).click()
  await button(othersPage, '1x your unit size, $10').click()
  await confirmOrder(othersPage)
  await expect(othersPage.getByText('Filled at 70¢').first()).toBeVisible()
  // $10 buys 14 whole contracts at 70¢, but 33 at 30¢. The first player's order is thus only
  // partly filled, and the remaining 19 keep it working.
  await expect(
    page.getByRole('link', { name: /you hold 14 contracts, 1 working order/ }),
  ).toBeVisible()
  await context.close()
})

test('after the service has dropped the connection, the app reconnects and shows the prices that changed meanwhile', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, board)
  await bid(game, 'Winner', 'home', 0.62)
  await expect(button(page, `${away} to win at 38 cents`)).toBeVisible()
  await control('/socket', { action: 'drop', player_id: player.player_id })
  // This bid follows the drop, so the page has to catch up on it. The one at 0.67 then shows that
  // new prices still arrive after that.
  await bid(game, 'Winner', 'home', 0.65)
  await expect(button(page, `${away} to win at 35 cents`)).toBeVisible()
  await bid(game, 'Winner', 'home', 0.67)
  await expect(button(page, `${away} to win at 33 cents`)).toBeVisible()
})
