/*
 * Follows a game from the board to its markets and order book. The tests create games and place
 * bids through the service, then check the prices that the pages derive from them. A bid on one
 * side sets the price of the other, as the two add up to a dollar. Further tests cover the search,
 * a failed read and a market without its contest.
 */
import { expect, test } from '@playwright/test'
import { bid, newGame } from './games'
import { button } from './roles'
import { control } from './service'

test('a game shows prices as others name them, and leads to each market and back', async ({
  page,
}) => {
  const game = await newGame()
  const [away] = game.title.split(' @ ')
  await page.goto(`/markets/${game.contest_id}`)
  // Nobody has bid yet, so there is no price to take and the button offers to set one.
  await expect(button(page, `${away} to win, set your price`)).toContainText('No depth')

  await bid(game, 'Winner', 'home', 0.45)
  await expect(button(page, `${away} to win at 55 cents`)).toContainText('55¢')
  // The best bid on the other side counts: 100 − 47 = 53¢ replaces the 55¢ that came from the bid
  // of 45¢.
  await bid(game, 'Winner', 'home', 0.47)
  await expect(button(page, `${away} to win at 53 cents`)).toContainText('53¢')

  // 53¢ and the 47¢ bid on the home team make a full dollar, so the two match and the order book
  // shows a trade.
  await bid(game, 'Winner', 'away', 0.53)
  await page.getByRole('link', { name: 'Winner order book' }).click()
  await expect(page.getByText('1 trade', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: `Back to ${game.title}` }).click()
  await expect(page.getByPlaceholder('Search markets and players')).toBeVisible()
})

test('a game opens from the board with the prices that the board knows', async ({ page }) => {
  const game = await newGame({ league_id: '11', starts_in_minutes: 5 })
  const [away = ''] = game.title.split(' @ ')
  await bid(game, 'Winner', 'home', 0.45)
  const path = `/markets/v2/markets/available?contest_id=${game.contest_id}`
  // Holds the game's own read for 30 seconds. A price that shows before then can only come from
  // what the board had loaded.
  await control('/faults', { path, delay_ms: 30_000, times: 1 })

  // The search narrows the board to this game, wherever it would stand in the list.
  await page.goto(`/markets?league_id=11&q=${encodeURIComponent(away)}`)
  await page.locator(`a[href^="/markets/${game.contest_id}"]`).click()
  await expect(button(page, `${away} to win at 55 cents`)).toContainText('55¢')
})

test('a market opens at the line that the game shows, and stays at the one that is picked', async ({
  page,
}) => {
  const game = await newGame()
  // Over costs 70¢ at 44.5 and 50¢ at 47.5. The market is expected to open at 47.5, the line with
  // even prices.
  await bid(game, 'Total', 'under', 0.3, 44.5)
  await bid(game, 'Total', 'under', 0.5, 47.5)
  await page.goto(`/markets/${game.contest_id}`)
  await page.getByRole('link', { name: 'Total order book', exact: true }).click()
  await expect(button(page, '47.5')).toHaveAttribute('aria-pressed', 'true')

  await button(page, '44.5').click()
  await expect(button(page, 'Over 44.5 at 70 cents')).toBeVisible()
  await bid(game, 'Total', 'under', 0.2, 41.5)
  // Waits until the new line has arrived. Checked earlier, the next expectation would hold even if
  // the update then moved the choice.
  await expect(button(page, '41.5')).toBeVisible()
  await expect(button(page, '44.5')).toHaveAttribute('aria-pressed', 'true')
})

test('a price picked in the order book is the ticket’s limit', async ({ page }) => {
  const game = await newGame()
  await bid(game, 'Total', 'under', 0.5, 47.5)
  await bid(game, 'Total', 'under', 0.48, 47.5)
  await page.goto(`/markets/market/103?contest_id=${game.contest_id}`)
  // $20 at 50¢ buys 40 shares, of which the other side pays as much; at 52¢ there are $21.67 more.
  await button(page, 'Over 47.5, take up to 52¢, $42').click()
  // Taking up to 52¢ includes the cheaper 50¢ offer. The sum of $41.67 is rounded to $42 in the
  // order book but cut to 41 whole dollars in the ticket.
  await expect(button(page, 'Your price: 52. Edit')).toBeVisible()
  await expect(button(page, 'Amount 41 dollars')).toBeVisible()

  // Wide enough for the order book to stay in reach beside the ticket.
  await page.setViewportSize({ width: 1440, height: 900 })
  // The second pick has to replace both the limit and the amount of the first.
  await button(page, 'Over 47.5, take up to 50¢, $20').click()
  await expect(button(page, 'Your price: 50. Edit')).toBeVisible()
  await expect(button(page, 'Amount 20 dollars')).toBeVisible()
})

test('the search finds players and says so when it finds nothing', async ({ page }) => {
  const game = await newGame()
  await page.goto(`/markets/${game.contest_id}`)
  const search = page.getByPlaceholder('Search markets and players')
  await search.fill('overtime')
  await expect(page.getByRole('heading', { name: 'Overtime' })).toBeVisible()
  await expect(page.getByRole('heading', { name: 'Winner' })).toBeHidden()

  await search.fill('zzz')
  await expect(page.getByText('Nothing matches "zzz"')).toBeVisible()
  await page.getByRole('button', { name: 'Clear search' }).last().click()
  await expect(page.getByRole('heading', { name: 'Winner' })).toBeVisible()
})

test('a game that cannot be read says so and can be tried again', async ({ page }) => {
  const game = await newGame()
  // Kept in a constant because unroute must get the same pattern to remove the route.
  const reads = `**/markets/v2/markets/available?contest_id=${game.contest_id}*`
  await page.route(reads, route => route.abort())
  await page.goto(`/markets/${game.contest_id}`)
  await expect(page.getByText("Couldn't load this contest")).toBeVisible()

  // The game becomes readable again before the retry, which has to recover without a reload by the
  // test.
  await page.unroute(reads)
  await page.getByRole('button', { name: 'Try again' }).click()
  await expect(page.getByRole('heading', { name: 'Winner' })).toBeVisible()
})

test('a market without its contest is told as gone, and nobody asks for it', async ({ page }) => {
  // Has no contest_id, unlike the market URL opened above, so the page must report the market as
  // gone.
  await page.goto('/markets/market/101')
  await expect(page.getByText('This market is no longer available.')).toBeVisible()
})
