/*
 * Plays through the order ticket as a player would, from choosing a price to the result of the
 * order. Each test makes its own game and bids on it, because a bid for one team creates the price
 * of the other. It then sets the location of the simulated device, opens the markets as a new
 * player with a known amount of cash, and works the ticket through its labels. The location must
 * be set before the page opens, since a script stores it when a document loads.
 */
import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard, newGame } from './games'
import { holdWrite } from './heldRequests'
import { button, confirmOrder } from './locators'
import { newPlayer, openAs } from './service'

const DENVER = { latitude: 39.74, longitude: -104.99 }

const confirm = (page: Page) => page.getByTestId('ticket-confirm')

/** Sets the location that the simulated device of this page reports. */
async function setDeviceLocation(page: Page, location: object) {
  const device = JSON.stringify({ location: { ...DENVER, ...location } })
  // The script runs in each document that this page loads from now on, before the document's own
  // scripts. A call after the page has opened has no effect until the next load, and a second tab
  // needs its own call.
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
}

test('the order ticket covers a narrow page and is beside a wide one, never both', async ({
  page,
}) => {
  const { game, away, home, board } = await gameOnBoard()
  // The two bids set the prices used below: away costs 100 − 60 = 40 cents, and home 100 − 30 = 70
  // cents.
  await bid(game, 'Winner', 'home', 0.6)
  await bid(game, 'Winner', 'away', 0.3)
  await setDeviceLocation(page, { permission: 'granted' })
  // 1279 and 1280 px are the two sides of the breakpoint. The count of 1 on both sides also rules
  // out a second ticket that is in the page but hidden, which a check of visibility would miss.
  await page.setViewportSize({ width: 1279, height: 900 })
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await button(page, `${away} to win at 40 cents`).click()
  await expect(page.getByRole('dialog').getByTestId('ticket-confirm')).toBeVisible()
  await expect(confirm(page)).toHaveCount(1)

  await page.setViewportSize({ width: 1280, height: 900 })
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(confirm(page)).toHaveCount(1)
  await button(page, 'Amount 0 dollars').click()
  await page.keyboard.type('12.345')
  await expect(button(page, 'Amount 12.34 dollars')).toBeVisible()
  // Another page covers the ticket, which must not react to keys meanwhile.
  await page.getByRole('link', { name: 'Account' }).first().click()
  await expect(confirm(page)).toBeHidden()
  // A ticket that still listened would turn 12.34 into 12.3, and the check after going back would
  // fail.
  await page.keyboard.press('Backspace')
  await page.goBack()
  await expect(button(page, 'Amount 12.34 dollars')).toBeVisible()
  await page.keyboard.press('Enter')

  // After a refused order the ticket shows again, and takes the focus.
  const ticket = page.getByRole('region', { name: 'Order ticket' })
  // The request must be held before the order is confirmed, or it could get a real answer first.
  const order = await holdWrite(page, '/orders/order/place')
  order.refuse('Not now.')
  await confirmOrder(page)
  // The focused button disappears with this press. Unless the ticket takes the focus then, it
  // falls back to the document, and Tab could lead outside the ticket.
  await button(page, 'Try again').press('Enter')
  await expect(button(page, 'Try again')).toHaveCount(0)
  await page.keyboard.press('Tab')
  await expect(ticket.locator(':focus')).toHaveCount(1)

  // Selecting another price resets the ticket and moves the focus into it.
  const price = button(page, `${home} to win at 70 cents`)
  // `press` focuses the button first, which makes it the place where the focus must return after
  // "Close".
  await price.press('Enter')
  await expect(page.getByRole('heading', { name: `${home} to win` })).toBeVisible()
  await expect(button(page, 'Amount 0 dollars')).toBeVisible()
  await expect(ticket).toBeFocused()
  await page.keyboard.press('Tab')
  await expect(ticket.locator(':focus')).toHaveCount(1)
  await button(page, 'Close').press('Enter')
  await expect(confirm(page)).toHaveCount(0)
  await expect(price).toBeFocused()
})

for (const [width, height] of [
  [390, 844],
  [360, 740],
  [360, 640],
  [1366, 640],
] as const) {
  test(`at ${width} × ${height} px the result of an order is visible while the order can be sent`, async ({
    page,
  }) => {
    const { game, away, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.6)
    await setDeviceLocation(page, { permission: 'granted' })
    await page.setViewportSize({ width, height })
    await openAs(page, await newPlayer({ cash: 1000 }), board)
    await button(page, `${away} to win at 40 cents`).click()
    await button(page, 'Amount 0 dollars').click()
    const key = button(page, '5')
    // One key stands for the whole keypad. The lines above it change from a preview to an error
    // while the player types, and must not move the keys under the finger.
    const before = await key.boundingBox()
    // 900 / 0.40 = 2250 shares, worth $2250 if the team wins, so the gain is 2250 − 900 = $1350.
    // The part that fills and the part that rests add up to the order: 13.33 + 886.67 = 900.
    await page.keyboard.type('900')
    await expect(confirm(page)).toBeEnabled()
    await expect(button(page, 'Amount 900 dollars')).toBeInViewport({ ratio: 1 })
    for (const words of [
      /2250.00 shares at 40¢/,
      /to win \$1,350.00/,
      /\$13.33 fills now, \$886.67 rests/,
    ]) {
      await expect(page.getByText(words)).toBeInViewport({ ratio: 1 })
    }
    // The reason why an order can't be sent must be visible as well.
    await page.keyboard.press('0')
    // The extra 0 makes 9000, which is more than the 1000 dollars of cash.
    await expect(confirm(page)).toBeDisabled()
    await expect(page.getByText('Not enough funds').last()).toBeInViewport({ ratio: 1 })
    // A line that doesn't fit above the keypad must be hidden completely, not cut off.
    await expect(page.getByText('Not enough funds').first()).not.toBeInViewport()
    expect(await key.boundingBox()).toEqual(before)
    await page.keyboard.press('Backspace')
    await button(page, 'Close the keypad').click()
    for (const words of ['to win', 'Splits in two', '$886.67 · fills up to 42¢']) {
      await expect(page.getByText(words, { exact: true })).toBeInViewport({ ratio: 1 })
    }
  })
}

test('in a low window, the amount and every key of the keypad are visible while the player types', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await setDeviceLocation(page, { permission: 'granted' })
  await openAs(page, await newPlayer({ cash: 1000 }), board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  await typeWithThumbs(page, ['9', '0'])
  for (const [width, height] of [
    [360, 560],
    [720, 450],
    [844, 340],
  ] as const) {
    await page.setViewportSize({ width, height })
    // The border around the amount may be cut off, but not its digits.
    await expect(page.getByText('$90', { exact: true })).toBeInViewport({ ratio: 1 })
    for (const key of ['1', '0', 'Delete']) {
      await expect(button(page, key)).toBeInViewport({ ratio: 1 })
    }
  }
  // A phone in landscape, minus the browser's bars. The ticket has no room for the amount there. The keypad
  // shows it instead, and after that the button that confirms the order.
  await page.setViewportSize({ width: 740, height: 280 })
  // The match is exact and has no dollar sign, so the ticket's own "$90" can't satisfy this check.
  await expect(page.getByText('90', { exact: true })).toBeInViewport({ ratio: 1 })
  await button(page, 'Close the keypad').click()
  await expect(confirm(page).getByText(/: 90 dollars at 40¢$/)).toBeInViewport({ ratio: 1 })
  await confirmOrder(page)
  // The bid is the same as in the tests above, where only $13.33 fills at once, so an order of 90
  // dollars leaves a rest.
  await expect(page.getByText(/^Partly filled/)).toBeInViewport({ ratio: 1 })
})

/** Types with overlapping touches: each finger comes down before the last one is lifted. */
async function typeWithThumbs(page: Page, keys: string[]) {
  // Playwright's own tap lifts the finger before it returns, so overlapping touches need the
  // DevTools protocol, which only Chromium offers.
  const fingers = await page.context().newCDPSession(page)
  const touchPoints: { id: number; x: number; y: number }[] = []
  // The list keeps the earlier fingers: for the keys 9 and 0, the first event holds one point and
  // the second event both. The index identifies a finger and must stay the same while it is down.
  for (const [id, key] of keys.entries()) {
    const box = await button(page, key).boundingBox()
    if (box) touchPoints.push({ id, x: box.x + box.width / 2, y: box.y + box.height / 2 })
    await fingers.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints })
  }
  await fingers.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('while an order has no response in one browser tab, another tab asks before it sends the next', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await setDeviceLocation(page, { permission: 'granted' })
  await openAs(page, await newPlayer({ cash: 100 }), board)
  let send = () => {}
  const sent = new Promise<void>(resolve => {
    send = resolve
  })
  await page.route('**/orders/order/place', async route => {
    // The service handles the order at once, and only its answer is kept back until `send` is
    // called. The route belongs to the first tab, so requests of the other tab aren't held.
    const response = await route.fetch()
    await sent
    // On a busy machine the app's request may have timed out by now.
    await route.fulfill({ response }).catch(() => undefined)
  })
  const buy = async (tab: Page) => {
    await button(tab, new RegExp(`^${away} to win at 40 cents`)).click()
    await button(tab, 'Raise the amount by $5').click()
    await confirmOrder(tab)
  }
  await buy(page)
  await expect(page.getByText('Sending your order')).toBeVisible()
  const other = await page.context().newPage()
  await setDeviceLocation(other, { permission: 'granted' })
  // Both tabs share the cookies and storage of one context, so this one needs no `openAs`.
  await other.goto(board)
  await buy(other)
  await expect(other.getByText('Your last order got no answer.')).toBeVisible()
  await button(other, 'Don’t send').click()
  await expect(button(other, 'Raise the amount by $5')).toBeVisible()
  send()
  // 100 − 5 = 95 in both tabs: the held order counts once, and the order that wasn't sent costs
  // nothing. A second order would leave 90.
  for (const tab of [page, other]) {
    await expect(tab.getByTestId('balance-pill').first()).toContainText('95.00')
  }
})

test('each selected price opens an empty ticket, although a hidden one is rendered in advance', async ({
  page,
}) => {
  const { game, away, home, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await bid(game, 'Winner', 'away', 0.3)
  await setDeviceLocation(page, { permission: 'granted' })
  // The wait starts before the page opens, because a response that came earlier would go
  // unnoticed.
  const fetched = page.waitForResponse(/OrderTicket/)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await fetched
  // The app renders a hidden ticket in advance, as soon as the browser is idle.
  await page.evaluate(() => new Promise(resolve => requestIdleCallback(resolve)))
  await expect(confirm(page)).toHaveCount(0)

  // The first round leaves 5 dollars in its ticket, so the 0 in the second round proves that no
  // amount is carried over.
  for (const [team, cents] of [
    [away, 40],
    [home, 70],
  ]) {
    const price = button(page, `${team} to win at ${cents} cents`)
    await price.click()
    const ticket = page.getByRole('dialog', { name: `${team} to win` })
    await expect(ticket.getByText(`${cents}¢`, { exact: true })).toBeVisible()
    await expect(button(page, 'Amount 0 dollars')).toBeVisible()
    await button(page, 'Raise the amount by $5').click()
    await expect(button(page, 'Amount 5 dollars')).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(ticket).toHaveCount(0)
    await expect(price).toBeFocused()
  }
})

test('a price picked from a limit ticket’s order book takes the offers, or rests on the other side', async ({
  page,
}) => {
  const { game, away, home, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await bid(game, 'Winner', 'away', 0.3)
  await setDeviceLocation(page, { permission: 'granted' })
  await openAs(page, await newPlayer({ cash: 100 }), board)
  // Both rows pick 70¢, but from opposite sides. For a buyer of away, 70¢ on the other side means
  // 100 − 70 = 30¢, less than the 40¢ asked, so the order rests. A buyer of home meets the bid of
  // 30¢ for away and fills: 5 / 0.70 = 7.14 shares, with a gain of 7.14 − 5 = $2.14.
  for (const [height, outcome, offer, preview, result] of [
    [
      844,
      `${away} to win at 40 cents`,
      'Other side — your order rests here, take up to 70¢, $47',
      'Rests on the book',
      'Unfilled — working at 30¢',
    ],
    [
      640,
      `${home} to win at 70 cents`,
      `${home} to win — you take, take up to 70¢, $47`,
      '7.14 shares at 70¢ · to win $2.14',
      'Filled at 70¢',
    ],
  ] as const) {
    await page.setViewportSize({ width: 390, height })
    await button(page, outcome).click()
    await button(page, 'Raise the amount by $5').click()
    await button(page, 'Order type: Market order. Change').click()
    await page.getByText('Limit order').click()
    // Hovering scrolls the row into view. Without it the click might scroll, and the two positions
    // would differ although the layout hadn't moved.
    await button(page, offer).hover()
    const before = await button(page, offer).boundingBox()
    await button(page, offer).click()
    await expect(page.getByText(preview)).toBeInViewport({ ratio: 1 })
    expect(await button(page, offer).boundingBox()).toEqual(before)
    await confirmOrder(page)
    await expect(page.getByText(result).first()).toBeVisible()
    await button(page, 'Done').click()
  }
})

test('an order that expires in five minutes is accepted from a device whose clock is slow', async ({
  page,
}) => {
  const game = await newGame()
  const [away] = game.title.split(' @ ')
  await bid(game, 'Winner', 'home', 0.55)
  await setDeviceLocation(page, { permission: 'granted' })
  await page.setViewportSize({ width: 1440, height: 900 })
  // The app sees a clock that is ten minutes behind from its first script on. An expiry taken from
  // that clock as "now plus five minutes" would already be five minutes past for the service, as
  // −10 + 5 = −5.
  await page.addInitScript(() => {
    const now = Date.now
    Date.now = () => now() - 10 * 60_000
  })
  await openAs(page, await newPlayer({ cash: 100 }), `/markets/${game.contest_id}`)

  await button(page, `${away} to win at 45 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  for (const key of ['9', 'Enter']) await page.keyboard.press(key)
  await button(page, /^Expires .*Change$/).click()
  await button(page, '5M').click()
  // In a window this wide the ticket itself isn't a dialog, so the only one open is that of the
  // expiry.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await confirmOrder(page)
  await expect(page.getByText('Filled at 45¢').first()).toBeVisible()
})
