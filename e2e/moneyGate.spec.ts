/*
 * Checks with real service calls that a player whose selected balance isn't cash can't spend cash
 * unnoticed. The helpers put a parlay, a square for sale, a bracket contest and a challenge in
 * place through other players. The test then tries to pay on each page in turn and compares the
 * player's cash with the amount at the start. The steps share that one balance, so their order
 * matters: the later expected amounts include the earlier payments.
 */
import { expect, type Page, test } from '@playwright/test'
import { newGame } from './games'
import { button } from './locators'
import { control, newPlayer, openAs, selectBalance, sendAs, type TestPlayer } from './service'

const HERE = { latitude: 39.74, longitude: -104.99 }
test.use({ geolocation: HERE, permissions: ['geolocation'] })

type Contest = { engagement_key: string }

const urlOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

/**
 * Creates a new game on each call, so two calls give outcomes of different games. The result is
 * undefined if the game has no "Winner" market.
 */
const newWinnerOutcome = async () => {
  const { outcomes } = await newGame()
  return outcomes.find(({ market }) => market === 'Winner')?.order_context_hash
}

/** Offers a parlay that other players can take. */
async function offerParlay(owner: TestPlayer, name: string) {
  const legs = [await newWinnerOutcome(), await newWinnerOutcome()].map(order_context_hash => ({
    order_context_hash,
    odds: 100,
  }))
  const offer = { legs, offer_side: 'maker', offer_amt: 30, name, location: HERE }
  await sendAs(owner, 'POST', '/markets/v2/parlays/parlay/create', offer)
}

/** Creates a board of squares whose auction is over. The owner offers one of the squares for sale. */
async function offerSquare(owner: TestPlayer, other: TestPlayer) {
  const board = await control<Contest>('/contests', {
    engagement_type: 'squares',
    square_price: 5,
    secondary_market: true,
  })
  const { engagement_key } = board
  const url = `/competitions/v2/engagements/entry/${encodeURIComponent(engagement_key)}`
  const { squares } = (await sendAs(owner, 'GET', url)).detail
  // Place 0 goes to the owner and place 1 to the other player. So `squares[0]`, which is offered
  // for sale below, belongs to the owner.
  for (const [place, player] of [owner, other].entries()) {
    const { square_v2_id } = squares[place]
    const player_squares = [{ square_v2_id, amount: 5 }]
    const purchase = { engagement_key, player_squares }
    await sendAs(player, 'POST', '/competitions/v2/engagements/squares/buy', purchase)
  }
  await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'lock' })
  await sendAs(owner, 'POST', '/competitions/v2/squares/offer', {
    board_id: engagement_key.replace('squares:', ''),
    square_v2_id: squares[0].square_v2_id,
    offer_type: 'ask',
    amount: 7,
  })
  return board
}

test('a player who has selected practice money pays cash only after switching to it or confirming it', async ({
  page,
}) => {
  const [player, rival, other] = await Promise.all([
    newPlayer({ cash: 50, practice: 100 }),
    newPlayer({ cash: 500 }),
    newPlayer({ cash: 500 }),
  ])
  // The rival's id makes the name unique, so `cardOf` can find this parlay by its exact text among
  // those of other tests.
  const parlay = `Friends ${rival.player_id}`
  await offerParlay(rival, parlay)
  const board = await offerSquare(rival, other)
  const brackets = await control<Contest>('/contests', {
    engagement_type: 'bracket',
    buy_in: 4,
    max_brackets_per_player: 2,
    players: [player.player_id],
  })
  // `h2h_id` addresses the order to the player, who finds it as a challenge on `/h2h`. At a price
  // of 0.5 both sides pay the same, so accepting it costs $8.00.
  await sendAs(rival, 'POST', '/markets/v2/orders/order/place', {
    order_context_hash: await newWinnerOutcome(),
    price: 0.5,
    amount: 8,
    h2h_id: player.player_id,
    location: HERE,
  })
  // Asks the service instead of reading the page, so that the checks don't depend on what the app
  // displays.
  const readCash = async () => {
    const path = '/players/v1/players/player/balance/me'
    return (await sendAs(player, 'GET', path)).player_balance.balance
  }
  const before = await readCash()
  await selectBalance(player, 'zelto')
  const isStopped = () => expect(page.getByText('Switch to cash to play')).toBeVisible()

  await openAs(page, player, '/markets/parlays')
  await cardOf(page, parlay).getByRole('button', { name: 'Take this parlay' }).click()
  await isStopped()
  await expect(button(page, 'Take it')).toBeDisabled()
  // The Enter key in the amount field must not take the parlay either.
  await page.getByLabel(/^Risk/).press('Enter')

  await page.goto(urlOf(board))
  await button(page, 'Buy').click()
  await isStopped()

  await page.goto('/h2h')
  await button(page, 'Accept').click()
  await expect(page.getByText('Your cash pays for this')).toBeVisible()
  // Covers the earlier steps, too: neither the Enter key on the parlay nor "Buy" on the square has
  // taken cash. The first "Accept" has only asked for confirmation.
  expect(await readCash()).toBe(before)
  await button(page, 'Accept for $8.00').click()
  await expect(page.getByText('Challenge accepted')).toBeVisible()
  expect(await readCash()).toBe(before - 8)

  await page.goto(urlOf(brackets))
  await page.getByTestId('bracket-enter').click()
  await isStopped()
  await button(page, 'Change balance').click()
  await page.getByTestId('balance-cash').click()
  await expect(page.getByTestId('balance-cash')).toBeChecked()
  await page.keyboard.press('Escape')
  await page.getByTestId('bracket-pay').click()
  await expect(page.getByTestId('bracket-pay')).toBeHidden()
  // $8 for the challenge and $4 for the bracket: 50 - 8 - 4 = 38.
  expect(await readCash()).toBe(before - 12)
})

/** Returns the smallest element that contains the title and a button. */
const cardOf = (page: Page, title: string) =>
  page
    .locator('div')
    .filter({ has: page.getByText(title, { exact: true }) })
    .filter({ has: page.getByRole('button') })
    .last()
