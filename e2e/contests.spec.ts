/*
 * Plays through pick'em, squares and poll contests in the browser, after creating them through the
 * service's control interface. Each contest is reached by its `engagement_key`, or found by its
 * title in the list. The tests then change things behind the page's back: they settle games, delay
 * or drop the answer to a purchase, or buy as a rival, and check that the page catches up without
 * losing what the player has entered. Games have to be settled after the picks are made, because a
 * game that has started takes no more of them.
 */
import { expect, type Page, test } from '@playwright/test'
import { newGame } from './games'
import { button } from './locators'
import { control, newPlayer, openAs, selectBalance, sendAs } from './service'

// Real money is allowed at this location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Contest = { engagement_key: string }

/**
 * A key can hold characters such as a colon, which have to be escaped to stay within one path
 * segment: `competition:1` becomes `competition%3A1`.
 */
const urlOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

/**
 * `gameCount` is used up by `newPickem`. The other settings are passed to the service unchanged,
 * which is why their names are left open.
 */
type Wanted = { gameCount?: number; [setting: string]: unknown }

/** Creates a pick'em contest on the winners of new games. */
async function newPickem({ gameCount = 1, ...settings }: Wanted) {
  const organiser = await newPlayer()
  // The random part lets a test find its own contest in a list shared with other tests.
  const title = `Friends ${crypto.randomUUID().slice(0, 8)}`
  const games = await Promise.all(Array.from({ length: gameCount }, () => newGame()))
  // `settings` is spread last, so a caller's value replaces a default of the same name.
  const contest = await control<Contest>('/contests', {
    engagement_type: 'competition',
    player_id: organiser.player_id,
    contest_ids: games.map(({ contest_id }) => contest_id),
    title,
    ...settings,
  })
  return { ...contest, title, games, organiser }
}

type Game = Awaited<ReturnType<typeof newGame>>

/**
 * Accepts undefined because a game taken from an array by position may be missing. The test ID is
 * then `pick-undefined`, which matches no real outcome, so the step that uses the cell fails.
 */
const cell = (page: Page, game: Game | undefined, side: 'away' | 'home') => {
  const winner = game?.outcomes.find(each => each.market === 'Winner' && each.side === side)
  return page.getByTestId(`pick-${winner?.order_context_hash}`)
}

test('a player can find and join a pick’em, make and remove picks, and win the pot', async ({
  page,
}) => {
  const [player, rival] = await Promise.all([
    newPlayer({ cash: 70, promo: 100 }),
    newPlayer({ cash: 100 }),
  ])
  // The promotional balance has to be selected before joining, so that the $40 buy-in is taken
  // from it: 100 − 40 = 60, while the $70 in cash stays untouched.
  await selectBalance(player, 'promo')
  const contest = await newPickem({
    gameCount: 4,
    players: [rival.player_id],
    buy_in: 40,
    required_picks: 3,
  })
  const [first, second, third, last] = contest.games
  await openAs(page, player, '/contests')
  await button(page, 'Browse contests').click()
  const card = page.getByRole('link', { name: new RegExp(contest.title) })
  // Scroll until the card shows, because the list also holds the contests of other tests.
  await expect(async () => {
    await page.mouse.wheel(0, 400)
    await expect(card).toBeVisible({ timeout: 500 })
  }).toPass()
  await card.click()
  await page.getByTestId('join-contest').click()
  await expect(page.getByText("You're in.")).toBeVisible()
  await expect(page.getByTestId('balance-pill').first()).toContainText('60.00')

  // The note on the home cell shows that the away pick has registered, so the next press can't
  // overtake it.
  const pick = async (game: Game | undefined) => {
    await cell(page, game, 'away').click()
    await expect(cell(page, game, 'home')).toContainText('Other side')
  }
  for (const game of [first, second]) await pick(game)
  // Pressing the second pick again removes it, and keeps the first one.
  await cell(page, second, 'away').click()
  await expect(cell(page, second, 'home')).toBeEnabled()
  for (const game of [second, third]) await pick(game)
  await expect(page.getByTestId('entries-made')).toHaveText('3 / 3')
  // Three picks are the limit, so the fourth game is closed although it hasn't started. Once it
  // goes live, the reason shown changes to `Started`.
  await expect(cell(page, last, 'home')).toContainText('Limit reached')

  await control(`/games/${last?.contest_id}`, { status: 'live' })
  await expect(cell(page, last, 'home')).toContainText('Started')

  // Away wins each game by 21 to 14, so the player's three picks are all correct. The game without
  // a pick is settled too, so that no game of the contest is left open.
  for (const game of contest.games) {
    await control(`/games/${game.contest_id}`, {
      status: 'final',
      away_score: 21,
      home_score: 14,
      settle: true,
    })
  }
  // The entry was paid with promotional funds, but the winnings are cash.
  await page.getByTestId('balance-pill').first().click()
  await expect(page.getByTestId('balance-promo')).toContainText('60.00')
  // The $70 in cash that was never spent and the $76 prize make $146.
  await expect(page.getByTestId('balance-cash')).toContainText('$146.00')
  await page.keyboard.press('Escape')
  await expect(page.getByText('Final', { exact: true })).toBeVisible()
  await page.goto('/notifications')
  await expect(page.getByText('You finished #1 and won $76.00.')).toBeVisible()
})

test('a contest’s tab keeps what the player has entered while another tab is open', async ({
  page,
}) => {
  const organiser = await newPlayer({ cash: 50 })
  const board = await control<Contest>('/contests', {
    engagement_type: 'squares',
    player_id: organiser.player_id,
    square_price: 5,
  })
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  const review = page.getByTestId('squares-review')
  await openAs(page, organiser, urlOf(board))
  await page.getByTestId('square-1-0').click()
  await expect(review).toBeVisible()
  // Nothing has been bought or saved yet. The selected square and the new title exist only in the
  // page, so they would be lost if changing tabs discarded a tab's state.
  await tab('Manage').click()
  await expect(review).toBeHidden()
  await expect(page.getByTestId('square-1-0')).toBeHidden()
  await page.getByLabel('Title').fill('A better name')
  await tab('Leaderboard').click()
  await expect(page.getByLabel('Title')).toBeHidden()
  await tab('Manage').click()
  await expect(page.getByLabel('Title')).toHaveValue('A better name')

  // A purchase that succeeds while another tab is open is no longer offered afterwards.
  await tab('Play').click()
  await review.click()
  // The purchase is held back for four seconds and then goes through. That leaves time to close
  // the sheet and change tabs before the answer arrives.
  await control('/faults', {
    path: '/competitions/v2/engagements/squares/buy',
    delay_ms: 4_000,
    works: true,
    player_id: organiser.player_id,
  })
  // Listening starts before the press, so the response can't be missed. Awaiting it further down
  // makes sure that it arrives while the leaderboard is open.
  const purchase = page.waitForResponse('**/squares/buy')
  await page.getByTestId('squares-buy').click()
  await page.keyboard.press('Escape')
  await tab('Leaderboard').click()
  await purchase
  await tab('Play').click()
  await expect(page.getByTestId('square-1-0')).toContainText('You')
  await expect(review).toBeHidden()
})

test('a board shows squares that were bought without a response, or while another tab was open', async ({
  page,
}) => {
  const [player, rival] = await Promise.all([newPlayer({ cash: 50 }), newPlayer({ cash: 50 })])
  const board = await control<Contest>('/contests', {
    engagement_type: 'squares',
    square_price: 5,
  })
  const buy = '/competitions/v2/engagements/squares/buy'
  const tab = (name: string) => page.getByRole('tab', { name, exact: true })
  const square = page.getByTestId('square-1-0')
  await openAs(page, player, urlOf(board))
  await square.click()
  await page.getByTestId('squares-review').click()
  // `fetch` lets the purchase reach the service, and `abort` then withholds the answer. The page
  // can't tell whether it has paid, so it has to find out by loading the board again.
  await page.route(`**${buy}`, async route => {
    await route.fetch()
    await route.abort()
  })
  await page.getByTestId('squares-buy').click()
  await expect(page.getByText(/^No answer yet/).first()).toBeVisible()
  await expect(square).toContainText('You')
  await expect(page.getByTestId('squares-review')).toBeHidden()

  await tab('Leaderboard').click()
  await expect(square).toBeHidden()
  const url = `/competitions/v2/engagements/entry/${encodeURIComponent(board.engagement_key)}`
  // So far only the player has bought a square, so the first one with an owner is theirs. The
  // rival looks up its ID here because the purchase needs it.
  const { detail } = await sendAs(rival, 'GET', url)
  const { square_v2_id } = detail.squares.find(
    (each: { owner_player_id?: string }) => each.owner_player_id,
  )
  // The rival takes the square over for $8, more than its price of $5, while the board is hidden.
  // The page hears nothing of it from this call and has to show the new price on return.
  await sendAs(rival, 'POST', buy, {
    engagement_key: board.engagement_key,
    player_squares: [{ square_v2_id, amount: 8 }],
  })
  await tab('Play').click()
  await expect(square).toContainText('$8')
})

test('a timed question that is opened at the end of the page scrolls its answers into view', async ({
  page,
}) => {
  const player = await newPlayer()
  const quiz = await control<Contest>('/contests', {
    engagement_type: 'poll',
    players: [player.player_id],
    questions: ['One?', 'Two?', 'Three?'].map(prompt => ({ prompt, seconds_allowed: 30 })),
  })
  await openAs(page, player, urlOf(quiz))
  await page
    .getByTestId(/^poll-question-/)
    .last()
    .click()
  // A ratio of 1 requires the whole button to be in view, not just its upper edge.
  await expect(page.getByTestId('poll-submit')).toBeInViewport({ ratio: 1 })
})

test('a URL that names no contest shows an error', async ({ page }) => {
  // The first URL ends in a broken escape sequence, on which `decodeURIComponent` throws. The
  // second one decodes properly to `competition:1` but leads to no contest. Both have to end in
  // the same message and a way back, not in a blank page.
  for (const url of ['/contests/%E0%A4%A', '/contests/competition%3A1']) {
    await page.goto(url)
    await expect(page.getByText("Couldn't load this contest")).toBeVisible()
    await expect(button(page, 'Go back')).toBeVisible()
  }
})
