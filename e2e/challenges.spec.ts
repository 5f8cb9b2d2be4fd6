import { type Browser, expect, type Page } from '@playwright/test'
import { type Game, gameOnBoard, newGame } from './games'
import { test } from './ownService'
import { button, confirmOrder } from './roles'
import { APP, control, newPlayer, openAs, type TestPlayer, writeAnswered } from './service'

const DEVICE = {
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
}
test.use(DEVICE)

const cash = (page: Page, amount: string) =>
  // Pages of the tabs stay beneath the one that is open.
  expect(page.getByTestId('balance-pill').filter({ visible: true })).toHaveAccessibleName(
    `Cash, ${amount} available. Open your wallet`,
  )

/** What another player's device shows at the same time. */
async function elsewhere(browser: Browser) {
  const context = await browser.newContext({ baseURL: APP, ...DEVICE })
  return context.newPage()
}

const twoPlayers = () => Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])

const A_WHILE_MS = 600_000

type Placed = { portfolio_entry: { resting_buy_orders: { order_id: string }[] } }

/** Buys a side to win, as another player's app would. */
function buy({ player_id }: TestPlayer, game: Game, side: string, price: number, more: object) {
  const outcome = game.outcomes.find(each => each.market === 'Winner' && each.side === side)
  const order_context_hash = outcome?.order_context_hash
  return control<Placed>('/orders', { player_id, order_context_hash, price, ...more })
}

test('a dare finds its player, is taken at their own price, and counts once the game is over', async ({
  page,
  browser,
}) => {
  const [ann, ben] = await twoPlayers()
  const { game, away, home, board } = await gameOnBoard()
  const other = await elsewhere(browser)
  await openAs(other, ben)

  await openAs(page, ann, board)
  await button(page, new RegExp(`^${home} to win`)).click()
  await button(page, 'Order type: Limit order. Change').click()
  await page.getByText('Head-to-head', { exact: true }).click()
  await page.getByLabel('Search people').fill(ben.username)
  await button(page, /, Not connected — from all players$/).click()
  await button(page, /^Your price: 50/).click()
  for (const key of ['Backspace', 'Backspace', '4', '0', 'Enter']) await page.keyboard.press(key)
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('Challenge sent')).toBeVisible()
  await cash(page, '$90.00')

  await other.getByTestId('pending-challenge-pill').click({ timeout: 60_000 })
  await expect(other.getByText(`${away} to win`, { exact: true })).toBeVisible()
  await expect(other.getByText('your price 60¢')).toBeVisible()
  await button(other, 'Accept').click()
  await button(other, 'Confirm · 15.00').click()
  await expect(other.getByText('Challenge accepted')).toBeVisible()
  await cash(other, '$85.00')
  await other.getByRole('tab', { name: 'Portfolio' }).click()
  await expect(other.getByText(`@${ann.username} challenged you`)).toBeVisible()

  // The ticket is still open, and tells what has become of it.
  await expect(page.getByText('Challenge accepted')).toBeVisible()
  await button(page, 'View challenge').click()
  await expect(page.getByText('1 still running')).toBeVisible()
  await control(`/games/${game.contest_id}`, {
    status: 'final',
    away_score: 1,
    home_score: 2,
    settle: true,
  })
  await expect(page.getByText('1–0')).toBeVisible()
  await expect(page.getByText('+$15.00').first()).toBeVisible()
  await expect(page.getByText('100.0%', { exact: true })).toBeVisible()
  await cash(page, '$115.00')
  await other.goto(`/h2h/${ann.player_id}`)
  await expect(other.getByText('0–1')).toBeVisible()
})

test('a dare that is turned down, wherever that is done, frees its own stake and costs nobody else', async ({
  page,
  browser,
}) => {
  test.slow()
  const [ann, ben] = await twoPlayers()
  for (const amount of [1, 2, 4, 8, 16]) {
    await buy(ann, await newGame(), 'home', 0.4, { amount, h2h_id: ben.player_id })
  }
  await openAs(page, ann, `/h2h/${ben.player_id}`)
  await cash(page, '$69.00')
  const other = await elsewhere(browser)
  await openAs(other, ben)

  // Never the first of them: each says which one it is about.
  await other.getByTestId('pending-challenge-pill').click({ timeout: 60_000 })
  await button(other, 'Reject').last().click()
  await cash(page, '$71.00')
  await other.getByRole('tab', { name: 'Portfolio' }).click()
  await button(other, 'Decline').last().click()
  await button(other.getByRole('dialog'), 'Decline').click()
  await cash(page, '$87.00')
  await other.goto('/h2h')
  await button(other, 'Decline').last().click()
  await button(other.getByRole('dialog'), 'Decline').click()
  await cash(page, '$95.00')
  await cash(other, '$100.00')
  await other.context().close()

  await expect(button(page, 'Withdraw challenge')).toHaveCount(2)
  await button(page, 'Withdraw challenge').last().click()
  await button(page.getByRole('dialog'), 'Withdraw').click()
  await cash(page, '$99.00')
  await page.goto('/portfolio')
  await button(page, 'Withdraw challenge').click()
  await button(page.getByRole('dialog'), 'Withdraw').click()
  await cash(page, '$100.00')
})

test('a dare that is taken, wherever that is done, costs its own stake and no other', async ({
  page,
}) => {
  const [ann, ben] = await twoPlayers()
  for (const amount of [1, 2, 4, 8]) {
    await buy(ann, await newGame(), 'home', 0.5, { amount, h2h_id: ben.player_id })
  }
  await openAs(page, ben)
  await page.getByTestId('pending-challenge-pill').click({ timeout: 60_000 })
  await button(page, 'Accept').last().click()
  await button(page, 'Confirm · 2.00').click()
  await cash(page, '$98.00')
  await page.getByRole('tab', { name: 'Portfolio' }).click()
  await button(page, 'Accept').last().click()
  await button(page.getByRole('dialog'), 'Accept challenge').click()
  await cash(page, '$90.00')
  await page.goto('/h2h')
  await button(page, 'Accept').last().click()
  await button(page.getByRole('dialog'), 'Accept challenge').click()
  await cash(page, '$86.00')
})

test('a dare that nobody answers gives the stake back to the cent, and both are told', async ({
  page,
  browser,
  service,
}) => {
  const [ann, ben] = [await service.newPlayer({ cash: 100 }), await service.newPlayer()]
  const other = await elsewhere(browser)
  await service.lead(other)
  await Promise.all([openAs(page, ann, '/h2h'), openAs(other, ben, '/h2h')])
  await expect(page.getByText('No challenges')).toBeVisible()
  const { outcomes } = await service.control<Game>('/games', {})
  const dare = {
    player_id: ann.player_id,
    order_context_hash: outcomes.find(({ side }) => side === 'home')?.order_context_hash,
    price: 0.37,
    amount: 7.77,
    h2h_id: ben.player_id,
    expire_time: new Date(Date.now() + A_WHILE_MS).toISOString(),
  }
  await service.control('/orders', dare)
  await cash(page, '$92.23')
  await expect(button(other, 'Accept')).toBeVisible()

  await service.control('/clock', { advance_ms: A_WHILE_MS })
  await expect(
    page.getByText('They did not answer in time — your stake is released.'),
  ).toBeVisible()
  await cash(page, '$100.00')
  await expect(
    other.getByText('This one lapsed before you answered. Nothing was charged.'),
  ).toBeVisible()
  await expect(button(other, 'Accept')).toHaveCount(0)
  for (const [each, news] of [
    [page, /^Expired\s·\s/],
    [other, `${ann.username} challenged you, but time ran out`],
  ] as const) {
    await each.goto('/notifications')
    await expect(each.getByText(news)).toBeVisible()
  }
})

test('a trade leaves with its owner’s link, opens without an account, and can be hidden from followers', async ({
  page,
  browser,
}) => {
  const [ann, ben] = await twoPlayers()
  const game = await newGame()
  const { portfolio_entry } = await buy(ann, game, 'home', 0.4, { amount: 10 })
  const [order] = portfolio_entry.resting_buy_orders
  await buy(ben, game, 'away', 0.6, { amount: 3 })
  const [, home] = game.title.split(' @ ')
  const second = await newGame()
  await buy(ann, second, 'home', 0.4, { amount: 5 })
  await buy(ben, second, 'away', 0.6, { amount: 3 })
  const stillSeen = `${second.title.split(' @ ')[1]} to win`

  const follower = await elsewhere(browser)
  await openAs(follower, ben, `/player/${ann.player_id}`)
  await button(follower, 'Follow').click()
  await expect(button(follower, 'Following')).toBeVisible()
  await follower.goto('/activity')
  await expect(follower.getByText(`${home} to win`)).toBeVisible()

  await openAs(page, ann, `/portfolio/order/${order?.order_id}`)
  const hidden = writeAnswered(page, '/activity/hidden', '"hidden":true')
  await button(page, 'Hide').click()
  await expect(page.getByText('Hidden from your network')).toBeVisible()
  await hidden
  await follower.reload()
  await expect(follower.getByText(stillSeen)).toBeVisible()
  await expect(follower.getByText(`${home} to win`)).toHaveCount(0)
  const shown = writeAnswered(page, '/activity/hidden', '"hidden":false')
  await button(page, 'Unhide').click()
  await expect(page.getByText('Visible to your network')).toBeVisible()
  await shown
  await follower.reload()
  await expect(follower.getByText(`${home} to win`)).toBeVisible()

  await button(page, 'Share').click()
  const message = page.getByText(/\/s\/order\/\d+\?refer=/)
  const link = new URL((await message.innerText()).split('\n').at(-1) ?? '')
  const visitor = await elsewhere(browser)
  // It may be the owner's own phone, on which nobody is signed in any more.
  await visitor.goto(`/portfolio/order/${order?.order_id}`)
  await expect(button(visitor, 'Sign in / Sign up')).toBeVisible()
  await visitor.goto(link.pathname + link.search)
  await expect(visitor).toHaveTitle(`${home} to win — 40¢ | Quorvex`)
  await expect(visitor.getByText(game.title)).toBeVisible()
  await button(visitor, 'Copy this trade').click()
  await expect(visitor.getByText(`You were about to take ${home} to win.`)).toBeVisible()
})
