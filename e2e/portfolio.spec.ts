/*
 * Checks in a browser what the portfolio tells about orders, fills, settled bets and challenges,
 * also when its reads fail. Games, orders and results are made directly through `control`, and the
 * page then has to show what follows from them. Two players on opposite outcomes of one game fill
 * each other when their prices add up to 1. Most sums expected on the page come from that rule,
 * with an amount in dollars divided by its price giving the number of contracts.
 */
import { expect, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, openAs, type TestPlayer } from './service'

type Outcome = { order_context_hash: string; market: string; side: string; title: string }
type Game = { contest_id: string; title: string; outcomes: Outcome[] }

/** A new game, with the outcome that its home team wins and the opposite one. */
async function newGame() {
  const { contest_id, title, outcomes } = await control<Game>('/games', {})
  // Throws here rather than handing `undefined` on, so that a game without this market fails with
  // its title and not later in an order.
  const winner = (side: string) => {
    const found = outcomes.find(outcome => outcome.market === 'Winner' && outcome.side === side)
    if (!found) throw new Error(`${title} has no winner market`)
    return found
  }
  return { contest_id, title, home: winner('home'), away: winner('away') }
}

function buy(player: TestPlayer, { order_context_hash }: Outcome, price: number, amount: number) {
  return control('/orders', { player_id: player.player_id, order_context_hash, price, amount })
}

test('a fill is told to the player who looks elsewhere, and its order tells the rest', async ({
  page,
}) => {
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const { home, away } = await newGame()
  // 20 / 0.40 = 50 contracts, which the other player fills in two halves of 15 / 0.60 = 25.
  await buy(player, home, 0.4, 20)
  await openAs(page, player, '/portfolio')
  await expect(page.getByText('1 working')).toBeVisible()
  // Leaves the portfolio before the fill, because the toast is meant for a player who is looking
  // at another page.
  await page.getByRole('tab', { name: 'Markets' }).click()

  await buy(other, away, 0.6, 15)
  const toast = page.getByText(`Filled · ${home.title} — 25 @ 40¢`)
  // A count of exactly one also fails when the same fill is told twice.
  await expect(toast).toHaveCount(1)
  await button(page, 'View').click()

  await expect(page.getByText('Still working')).toBeVisible()
  await expect(page.getByText('25 @ 40¢')).toBeVisible()
  // The open page follows: the rest fills while the player reads.
  await buy(other, away, 0.6, 15)
  await expect(page.getByText('50 @ 40¢')).toBeVisible()
  // With 50 of 50 filled, nothing is left to cancel.
  await expect(button(page, 'Cancel order')).toBeHidden()
})

test('orders are found by contest, and taken back one by one or all at once', async ({ page }) => {
  const player = await newPlayer({ cash: 100 })
  const games = await Promise.all([newGame(), newGame(), newGame()])
  const [first] = games
  for (const { home } of games) await buy(player, home, 0.3, 10)
  // A second order in the first contest: four orders now, but still three contests.
  await buy(player, first.home, 0.2, 5)
  await openAs(page, player, '/portfolio')
  await expect(page.getByText('By contest · 3')).toBeVisible()

  await page.getByLabel('Search your positions').fill(first.home.title)
  await expect(page.getByText('By contest · 1 of 3')).toBeVisible()
  await page
    .getByRole('link', { name: /Buying · working/ })
    .last()
    .click()
  await button(page, 'Cancel order').click()
  // The first press only asks for confirmation. The button that confirms has the same name and
  // comes later in the page, hence `last()`.
  await button(page, 'Cancel order').last().click()
  await expect(page.getByText('Order cancelled.').first()).toBeVisible()
  await expect(button(page, 'Cancel order')).toHaveCount(0)

  await page.goto('/portfolio')
  // One of the four orders is gone, so three are left, whichever of the first contest's two was
  // cancelled.
  await button(page, 'Cancel working orders · 3').click()
  await button(page, 'Cancel 3').click()
  await expect(page.getByText('3 orders cancelled').first()).toBeVisible()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  // All that the orders held is back: 3 × 10 + 5 = 35.
  await expect(button(page, /\$100\.00/)).toBeVisible()
})

test('what settles joins the month’s history, to the cent', async ({ page }) => {
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const { contest_id, home, away } = await newGame()
  // 10 / 0.40 = 25 contracts, matched in full by the 15 / 0.60 = 25 of the next order. A win pays
  // $1 for each, so $25 for the $10: a gain of 15, or 150%.
  await buy(player, home, 0.4, 10)
  await buy(other, away, 0.6, 15)
  await control(`/games/${contest_id}`, {
    status: 'final',
    away_score: 1,
    home_score: 2,
    settle: true,
  })

  const reads = '**/markets/v2/portfolio/history*'
  await page.route(reads, route => route.abort())
  await openAs(page, player, '/portfolio/history')
  await expect(page.getByText(/^Couldn't load/)).toBeVisible()
  // Checked only once the error shows, since before that the text could be absent just because the
  // page was still loading.
  await expect(page.getByText('Nothing settled')).toBeHidden()
  await page.unroute(reads)
  await button(page, 'Try again').click()

  await page.getByRole('button', { name: /: \+15 over 1 settled$/ }).click()
  await expect(page.getByText('+150% return on $10.00 traded')).toBeVisible()
  await page.getByRole('link', { name: home.title }).click()
  await expect(page.getByRole('heading', { name: 'Order' })).toBeVisible()
  await expect(page.getByText('Final', { exact: true })).toBeVisible()
})

test('a portfolio is never told as empty while the books can’t be read', async ({ page }) => {
  const player = await newPlayer({ cash: 100 })
  const { home } = await newGame()
  await buy(player, home, 0.3, 10)
  const reads = '**/markets/v2/portfolio/me*'
  // Fails the first read although an order exists, so that a page which takes a failure for an
  // empty portfolio would be caught.
  await page.route(reads, route => route.abort())
  await openAs(page, player, '/portfolio')
  await expect(page.getByText("Couldn't load your portfolio")).toBeVisible()
  await page.unroute(reads)
  await button(page, 'Try again').click()
  await expect(page.getByText('By contest · 1')).toBeVisible()
})

test('while nobody knows which book is meant, the one with something in it shows by its name', async ({
  page,
}) => {
  const player = await newPlayer({ practice: 100 })
  const { home, away } = await newGame()
  await buy(await newPlayer({ cash: 100 }), away, 0.7, 35)
  // Sent without `buy`, which names no `market_type`. This player has practice money only, so the
  // order must go to the `FREE` book.
  await control('/orders', {
    player_id: player.player_id,
    order_context_hash: home.order_context_hash,
    market_type: 'FREE',
    price: 0.3,
    amount: 10,
  })
  // Without the settings the page can't learn which book the player prefers, and has to go by
  // where the position is.
  await page.route('**/v1/settings/player/me', route => route.abort())
  await openAs(page, player, '/portfolio')
  await expect(page.getByText('By contest · 1')).toBeVisible()
  await expect(page.getByText('Zelto Coins', { exact: true })).toBeVisible()
})

test.describe('with a lawful location', () => {
  test.use({ geolocation: { latitude: 39.74, longitude: -104.99 }, permissions: ['geolocation'] })

  test('a challenge is accepted for its stake, or withdrawn by who sent it', async ({ page }) => {
    const [player, rival] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
    const { home } = await newGame()
    const challenge = (from: TestPlayer, to: TestPlayer, amount: number) =>
      control('/orders', {
        player_id: from.player_id,
        h2h_id: to.player_id,
        order_context_hash: home.order_context_hash,
        price: 0.4,
        amount,
      })
    // The rival's 8 at 0.40 makes 20 contracts, so accepting costs the player the other 0.60 of
    // each: 12.
    await challenge(rival, player, 8)
    await challenge(player, rival, 20)
    await openAs(page, player, '/portfolio')

    await expect(page.getByText(`@${rival.username} challenged you`)).toBeVisible()
    await button(page, 'Accept').click()
    await button(page.getByRole('dialog'), 'Accept challenge').click()
    await expect(page.getByText('Waiting on you')).toHaveCount(0)
    // 100 − 20 for the player's own challenge − 12 for the accepted one = 68. Withdrawing the
    // first gives its 20 back: 88.
    await expect(button(page, /\$68\.00/)).toBeVisible()

    await button(page, 'Withdraw challenge').click()
    await button(page.getByRole('dialog'), 'Withdraw').click()
    await expect(page.getByText('Challenge withdrawn.')).toBeVisible()
    await expect(button(page, /\$88\.00/)).toBeVisible()
  })
})
