import { expect, type Page } from '@playwright/test'
import { holdConnection } from './connection'
import { bid, type Game, gameOnBoard } from './games'
import { test } from './ownService'
import { button, confirmOrder, tab } from './roles'
import { control, newPlayer, openAs, type TestPlayer } from './service'

const DENVER = { latitude: 39.74, longitude: -104.99 }
const SEATTLE = { latitude: 47.6, longitude: -122.33 }

test.use({ geolocation: DENVER, permissions: ['geolocation'] })

// Whatever players do, no cent is made or lost.
test.afterEach(async () => expect(await control('/audit')).toMatchObject({ balanced: true }))

const cash = (page: Page, amount: string) =>
  expect(page.getByTestId('balance-pill')).toHaveAccessibleName(
    `Cash, ${amount} available. Open your wallet`,
  )

/** Buys a side to win, as another player's app would. */
function buy({ player_id }: TestPlayer, game: Game, side: string, price: number, amount: number) {
  const outcome = game.outcomes.find(each => each.market === 'Winner' && each.side === side)
  const order_context_hash = outcome?.order_context_hash
  return control('/orders', { player_id, order_context_hash, price, amount })
}

test('an order takes what is offered and rests with the remainder, whose fill finds its player', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  await buy(other, game, 'home', 0.6, 30)
  await page.clock.install()
  await openAs(page, player, board)

  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  await page.keyboard.type('50')
  await page.keyboard.press('Enter')
  await expect(page.getByText('125.00 shares')).toBeVisible()
  await expect(page.getByText('$75.00')).toBeVisible()
  await expect(page.getByText('Splits in two')).toBeVisible()
  await expect(button(page, '$20.00 fills now, $30.00 rests. Why?')).toBeVisible()
  await confirmOrder(page)
  await expect(page.getByText('Partly filled at 40¢').first()).toBeVisible()
  await cash(page, '$50.00')
  await button(page, 'Done').click()

  // By then it is no longer the echo of the player's own order.
  await tab(page, 'Contests').click()
  await page.clock.fastForward(6_001)
  await buy(other, game, 'home', 0.6, 45)
  await expect(page.getByText(/^Filled\s·\s/)).toHaveText([`Filled · ${away} to win — 75 @ 40¢`])
  await button(page, 'View').click()
  await expect(page.getByText('125 @ 40¢')).toBeVisible()
  await tab(page, 'Portfolio').click()
  await expect(page.getByText('By contest · 1')).toBeVisible()
})

test('what is held can be sold while the rest of its order waits, until the game is put off', async ({
  page,
}) => {
  const { game } = await gameOnBoard()
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  await buy(other, game, 'home', 0.6, 6)
  await buy(player, game, 'away', 0.4, 10)
  await openAs(page, player, `/portfolio?focus=${game.contest_id}`)
  await page.getByRole('link', { name: /10 @ 40¢/ }).click()
  await expect(button(page, 'Cancel order')).toBeVisible()
  await expect(button(page, 'Sell position')).toBeVisible()

  await control(`/games/${game.contest_id}`, { status: 'postponed' })
  await expect(page.getByText('Postponed')).toBeVisible()
  await expect(button(page, 'Sell position')).toBeHidden()
  await page.goto('/notifications')
  await expect(page.getByText(/^Market closed\s·\s/)).toBeVisible()
  await page.goto('/portfolio')
  await expect(page.getByText('Postponed')).toBeVisible()
})

test('a sale above cost returns the cost at once, and the gain when the game settles', async ({
  page,
}) => {
  const { game, away } = await gameOnBoard()
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  await buy(other, game, 'home', 0.6, 6)
  await buy(player, game, 'away', 0.4, 4)
  await buy(other, game, 'away', 0.55, 20)
  await openAs(page, player, `/portfolio?focus=${game.contest_id}`)
  await cash(page, '$96.00')

  await page.getByRole('link', { name: /10 @ 40¢/ }).click()
  await button(page, 'Sell position').click()
  await button(page, 'Sell all').click()
  await expect(
    page.getByText('$4.00 back when it sells · $1.50 when the game settles'),
  ).toBeVisible()
  await confirmOrder(page)
  await expect(page.getByText('Sold at 55¢')).toBeVisible()
  await cash(page, '$100.00')
  await button(page, 'Done').click()

  const result = { status: 'final', away_score: 0, home_score: 1, settle: true }
  await control(`/games/${game.contest_id}`, result)
  await cash(page, '$101.50')
  await expect(page.getByText('Settled', { exact: true })).toBeVisible()
  await expect(page.getByText('Settled after your sale')).toBeVisible()

  await page.goto('/portfolio/history')
  await page.getByRole('button', { name: /over 1 settled$/ }).click()
  await expect(page.getByRole('link', { name: `${away} to win` })).toBeVisible()
  await expect(page.getByText('Sold', { exact: true })).toBeVisible()
  await expect(page.getByText('+$1.50').last()).toBeVisible()
})

const PLACE = '**/markets/v2/orders/order/place'

test('a refused order costs nothing and can be tried again', async ({ page }) => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await bid(game, 'Winner', 'home', 0.6)
  const place = { player_id: player.player_id, path: '/markets/v2/orders/order/place' }
  const refusal = { placement_status: 'failed', error: 'This market is closed.' }
  await control('/faults', { ...place, status: 200, body: refusal, times: 1 })
  await openAs(page, player, board)

  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(
    page.getByText(`Order didn't go through · ${away} to win — This market is closed.`).first(),
  ).toBeVisible()
  await cash(page, '$100.00')
  await button(page, 'Try again').click()
  await expect(button(page, 'Amount 10 dollars')).toBeVisible()
  await confirmOrder(page)
  await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
  await cash(page, '$90.00')
})

test('an order whose answer is lost is followed when it stands, and sent again only after a question when nobody knows', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await page.clock.install()
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await cash(page, '$100.00')
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()

  // It never gets there.
  await page.route(PLACE, route => route.abort())
  await confirmOrder(page)
  await expect(page.getByText('No answer yet')).toBeVisible()
  await expect(button(page, 'Try again')).toBeHidden()
  // However late, nobody says that it failed.
  await page.clock.fastForward(40_000)
  await expect(button(page, 'Open your portfolio')).toBeVisible()
  await expect(page.getByText('Order not placed')).toBeHidden()
  await cash(page, '$100.00')
  await button(page, 'Back').click()

  // It gets there, and only its answer doesn't come back.
  await page.unroute(PLACE)
  await page.route(PLACE, async route => {
    await route.fetch()
    await route.abort()
  })
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('An earlier order has no answer yet')).toBeVisible()
  await button(page, 'Send this one too').click()
  await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
  await cash(page, '$90.00')
})

test('an order that is on its way is told of after its ticket was closed, and after a reload, in one tab', async ({
  page,
  context,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await cash(page, '$100.00')
  let answer = () => {}
  await page.route(PLACE, async route => {
    const response = await route.fetch()
    await new Promise<void>(resolve => {
      answer = resolve
    })
    await route.fulfill({ response }).catch(() => undefined)
  })
  const order = async () => {
    await button(page, new RegExp(`^${away} to win at 40 cents`)).click()
    await button(page, '1x your unit size, $10').click()
    await confirmOrder(page)
    await expect(page.getByText('Sending your order')).toBeVisible()
  }

  await order()
  await button(page, 'Close').click()
  await expect(page.getByText(/^Your order is on its way/)).toBeVisible()
  answer()
  await expect(page.getByText('Your order was placed')).toBeVisible()
  await cash(page, '$90.00')

  await order()
  const tab = await context.newPage()
  await tab.goto('/portfolio')
  await cash(tab, '$80.00')
  await page.reload()
  await expect(page.getByText('Your order was placed')).toBeVisible()
  await cash(page, '$80.00')
  await expect(tab.getByText('Your order was placed')).toBeHidden()
})

test('nothing is bought until it is known which balance the player trades with', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  const player = await newPlayer({ cash: 100, practice: 1000 })
  const settings = '**/v1/settings/player/me'
  await page.route(settings, route => route.abort())
  await openAs(page, player, board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()
  await expect(page.getByText('Checking your balance')).toBeVisible()
  await expect(page.getByTestId('ticket-confirm')).toBeDisabled()
  await expect(button(page, 'Try again')).toBeEnabled()
  await page.unroute(settings)
  await button(page, 'Try again').click()
  await expect(page.getByTestId('ticket-confirm')).toBeEnabled()
})

test('where real money is unlawful no order leaves the device, but practice goes on', async ({
  page,
  context,
}) => {
  await context.setGeolocation(SEATTLE)
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100, practice: 1000 })
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, board)

  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()
  await expect(page.getByText('Real-money trading isn’t available in Washington.')).toBeVisible()
  await expect(page.getByTestId('ticket-confirm')).toBeDisabled()

  await page.getByRole('button', { name: /^Trading with cash/ }).click()
  await page.getByTestId('balance-zelto').click()
  await page.keyboard.press('Escape')
  await expect(page.getByText('Your balance')).toBeHidden()
  await confirmOrder(page)
  await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
  await expect(page.getByTestId('balance-pill')).toHaveAccessibleName(/^Zelto Coins, Z990\.00/)
})

test('two players trade with each other, and each sees what the other does', async ({
  page,
  browser,
}) => {
  const { game, away, home, board } = await gameOnBoard()
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const context = await browser.newContext({ geolocation: DENVER, permissions: ['geolocation'] })
  const othersPage = await context.newPage()
  await openAs(page, player, board)
  await openAs(othersPage, other, `/markets/${game.contest_id}`)
  await expect(button(othersPage, `${home} to win, set your price`)).toBeVisible()

  await button(page, `${away} to win, set your price`).click()
  await button(page, 'Your price: 50. Edit').click()
  for (const key of ['Backspace', 'Backspace', '3', '0', 'Enter']) await page.keyboard.press(key)
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('Unfilled — working at 30¢').first()).toBeVisible()
  await button(page, 'Done').click()

  await button(othersPage, `${home} to win at 70 cents`).click()
  await button(othersPage, '1x your unit size, $10').click()
  await confirmOrder(othersPage)
  await expect(othersPage.getByText('Filled at 70¢').first()).toBeVisible()
  await expect(
    page.getByRole('link', { name: /you hold 14 contracts, 1 working order/ }),
  ).toBeVisible()
  await context.close()
})

test('a resting order outlives a reload, and its cash comes back to the cent', async ({ page }) => {
  const { game, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100.01 })
  await buy(player, game, 'away', 0.3, 10)
  await openAs(page, player, board)
  await cash(page, '$90.01')
  await page.reload()

  await page.getByRole('link', { name: /^Your position/ }).click()
  await page.getByRole('link', { name: /Buying · working/ }).click()
  await button(page, 'Cancel order').click()
  await button(page, 'Cancel order').last().click()
  await expect(page.getByText('Order cancelled.').first()).toBeVisible()
  await cash(page, '$100.01')
  await expect(page.getByText(/Order no longer working/)).toBeHidden()
})

test('what changed while the connection was away shows when it is back', async ({ page }) => {
  const connection = await holdConnection(page)
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await page.goto(board)
  await expect(button(page, `${away} to win at 40 cents`)).toBeVisible()
  connection.cut()
  await bid(game, 'Winner', 'home', 0.65)
  connection.mend()
  await expect(button(page, `${away} to win at 35 cents`)).toBeVisible()
})

test('a connection that the service drops comes back with what changed meanwhile', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, board)
  await bid(game, 'Winner', 'home', 0.62)
  await expect(button(page, `${away} to win at 38 cents`)).toBeVisible()
  await control('/socket', { action: 'drop', player_id: player.player_id })
  await bid(game, 'Winner', 'home', 0.65)
  await expect(button(page, `${away} to win at 35 cents`)).toBeVisible()
  await bid(game, 'Winner', 'home', 0.67)
  await expect(button(page, `${away} to win at 33 cents`)).toBeVisible()
})

test('orders go through without the realtime connection', async ({ page }) => {
  const connection = await holdConnection(page)
  connection.cut()
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
  await cash(page, '$90.00')
})

test('a tournament’s matches stay listed while its winner is traded', async ({ page, service }) => {
  const player = await service.newPlayer({ cash: 100 })
  await openAs(page, player, '/markets?league_id=15')
  const match = page.getByRole('link', { name: 'View match' }).first()
  await expect(match).toBeVisible()
  await page.getByText('Tournaments').click()
  await page.getByRole('link', { name: 'View market' }).first().click()
  await expect(match).toBeVisible()

  const wish = page.getByRole('button', { name: /set your price$/ }).first()
  await expect(wish).toBeVisible()
  await wish.click()
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await button(page, 'Done').click()
  await cash(page, '$90.00')
  await expect(match).toBeVisible()
})
