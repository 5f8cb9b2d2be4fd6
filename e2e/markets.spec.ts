/*
 * Checks the board of markets and the page of a game in a real browser: prices, card positions,
 * dates, filters and scrolling. Most tests put a game of their own on the board, place a bid to
 * give it a price and then look at the page. Where positions are compared, the test first waits
 * until the layout has settled or has visibly changed, since a measurement taken too early would
 * prove nothing.
 */
import { expect, test } from '@playwright/test'
import { bid, gameOnBoard } from './games'
import { button } from './locators'
import { waitToRead } from './readingTime'
import { control, newPlayer, openAs } from './service'

test('a card that was outside the window while its price changed shows the new price', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.45)
  // So low a window leaves the price below its edge. The expectation before the second bid makes
  // sure of that.
  await page.setViewportSize({ width: 390, height: 300 })
  await page.goto(board)
  const price = page.getByRole('button', { name: new RegExp(`^${away} to win at`) })
  await expect(price).not.toBeInViewport()
  await bid(game, 'Winner', 'home', 0.47)
  await price.scrollIntoViewIfNeeded()
  // A home bid of 47 cents leaves 53 of the dollar for the other side. With the first bid it was
  // 55, so an outdated card would fail here.
  await expect(price).toHaveAccessibleName(`${away} to win at 53 cents`)
})

test('the lines of totals aren’t cut off on the narrowest phone', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 900 })
  await page.goto('/markets?league_id=13')
  const spareWidth = await page
    .getByText(/^O \d{3}\.5$/)
    .first()
    .evaluate(line => {
      // A range measures the letters themselves, even where they are wider than their box. A box
      // of 40 pixels around letters of 43 gives -3.
      const letters = document.createRange()
      letters.selectNodeContents(line)
      return line.getBoundingClientRect().width - letters.getBoundingClientRect().width
    })
  expect(spareWidth).toBeGreaterThanOrEqual(0)
})

test('cards return to their positions when a window that was widened is narrow again', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  // The offer makes this game's card taller, and with two columns also the card beside it.
  await bid(game, 'Winner', 'home', 0.45)
  // The same away name puts these two on the first game's board, which makes the three cards
  // expected below.
  await gameOnBoard({ away })
  await gameOnBoard({ away })
  const cards = page.getByRole('link', { name: /^View game/ })
  // Rounded, so that fractions of a pixel don't make equal positions differ.
  const tops = () =>
    cards.evaluateAll(links => links.map(link => Math.round(link.getBoundingClientRect().top)))
  await page.setViewportSize({ width: 390, height: 1400 })
  await page.goto(board)
  // The offer changes the height of its card, so the positions are measured only once it has
  // arrived.
  await expect(page.getByText(/available to trade/)).toBeVisible()
  await expect(cards).toHaveCount(3)
  const narrow = await tops()

  await page.setViewportSize({ width: 820, height: 1400 })
  // Without this wait the window could be narrow again before the cards had moved, and the last
  // comparison would pass without testing the return.
  await expect.poll(tops).not.toEqual(narrow)
  await page.setViewportSize({ width: 390, height: 1400 })
  await expect.poll(tops).toEqual(narrow)
})

test.describe('in a time zone where the date differs from the service’s', () => {
  // In both time zones the date differs from the service's, and midnight is at least an hour away.
  const isLate = new Date().getUTCHours() >= 11
  // Kiritimati is 14 hours ahead of UTC: at 11:00 UTC it is 01:00 on the next day there.
  // `Etc/GMT+12` is, despite its sign, 12 hours behind: at 10:59 UTC it is 22:59 on the day
  // before.
  test.use({ timezoneId: isLate ? 'Pacific/Kiritimati' : 'Etc/GMT+12' })

  test('the board shows the games of the player’s own date as today’s', async ({ page }) => {
    const { away, board } = await gameOnBoard()
    await page.goto(board)
    const shown = page.getByRole('tab', { selected: true })
    await expect(shown.filter({ hasText: 'TODAY' })).toBeVisible()
    await expect(page.getByText(away)).toBeVisible()
  })
})

test('a live game’s page still shows its prices if its score can’t be loaded', async ({ page }) => {
  const { game, away } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await control(`/games/${game.contest_id}`, { status: 'live', away_score: 7, home_score: 3 })
  const player = await newPlayer()
  const path = '/events/v1/events/bulk/get'
  // Set before the page opens, and for this player only. The high number lets repeated requests
  // fail too.
  await control('/faults', { player_id: player.player_id, path, status: 503, times: 99 })
  await openAs(page, player, `/markets/${game.contest_id}`)
  // The home bid of 60 cents leaves 40 for the visitors.
  await expect(button(page, new RegExp(`^${away}.* at 40 cents`))).toBeVisible()
})

test('selecting the same league again resets the day and the search', async ({ page }) => {
  const { board } = await gameOnBoard()
  await page.goto(board)
  const days = page.getByTestId('date-strip').getByRole('tab')
  await expect(days.nth(1)).toBeVisible()
  await days.last().click()
  await expect(days.last()).toHaveAttribute('aria-selected', 'true')
  await page.getByTestId('board-search').fill('Some other team')
  await button(page, 'Pro Football').click()
  await expect(page).toHaveURL(/\/markets\?league_id=11$/)
  await expect(days.filter({ hasText: 'TODAY' })).toHaveAttribute('aria-selected', 'true')
  // Looks for the field by its text, so it passes whether the field was emptied or removed.
  await expect(page.locator('input[value="Some other team"]')).toBeHidden()
})

test('after signing out, the board shows its cards, however far the player had scrolled', async ({
  page,
}) => {
  await openAs(page, await newPlayer())
  const card = page.getByRole('link', { name: /^View (game|market|match)$/ }).first()
  await expect(card).toBeVisible()
  // The wheel scrolls what is under the mouse, so the mouse is placed over the page first.
  await page.mouse.move(200, 500)
  await page.mouse.wheel(0, 1_500)
  await expect(page.getByText('Popular now')).not.toBeInViewport()
  await button(page, 'You').click()
  await page.getByText('Profile, password').click()
  await page.getByTestId('account-sign-out').click()
  await expect(page.getByText('Where the liquidity is right now')).toBeInViewport()
  // The welcome for visitors is above the cards.
  await card.scrollIntoViewIfNeeded()
  await expect(card).toBeInViewport()
})

test('a pressed price keeps its position when the ticket opens or closes beside the board', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1440, height: 900 })
  await openAs(page, await newPlayer({ cash: 100 }), '/markets')
  const prices = page.getByRole('button', { name: / cents$/ })
  await expect(prices.first()).toBeVisible()
  // The right edge of the rightmost price. It moves left when the ticket takes its room beside the
  // board, which shows that the layout has changed.
  const width = () =>
    prices.evaluateAll(all => Math.max(...all.map(each => each.getBoundingClientRect().right)))
  const wide = await width()
  await page.mouse.move(700, 600)
  // The distances add up: the prices are tried at 0, 300 and 1,200 pixels, as far as the page
  // reaches.
  for (const distance of [0, 300, 900]) {
    await page.mouse.wheel(0, distance)
    await waitToRead(prices.last())
    const tops = await prices.evaluateAll(all => all.map(each => each.getBoundingClientRect().top))
    // Takes the first price below the middle of the 900 pixel window: of tops at 120, 300 and 470
    // it is the third.
    const name = await prices.nth(tops.findIndex(top => top > 450)).getAttribute('aria-label')
    // Found again by name, because an index could point to another button once the ticket is open.
    const price = page.getByRole('button', { name: name ?? '', exact: true }).first()
    const before = (await price.boundingBox())?.y ?? 0
    // The prices may move by a pixel or two, because the width of a card changes the height of its text.
    const movedBy = async () => Math.abs(((await price.boundingBox())?.y ?? 0) - before)
    await price.click()
    // Only when the board has become narrower does the position tell something. Measured at once,
    // the price would not have moved yet.
    await expect.poll(width).toBeLessThan(wide)
    await expect.poll(movedBy).toBeLessThan(4)
    await button(page, 'Close').click()
    await expect.poll(width).toBe(wide)
    await expect.poll(movedBy).toBeLessThan(4)
  }
})
