/*
 * Drives head-to-head orders and shared trades through the browser, while accounts, games, bids
 * and results are set up through helpers that talk to the service, so that each test starts from
 * known balances. In the first test a challenge priced on Ann's page is read back and accepted as
 * Ben, and the settled game has to move Ann's cash. The second reads the order request itself, to
 * see whom its `h2h_id` names after challenges are started, replaced and stopped. The last one
 * never signs in and follows a trade from its shared page to the ticket.
 */
import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard, newGame, place } from './games'
import { button, confirmOrder } from './locators'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const HERE = { latitude: 39.74, longitude: -104.99 }
// These settings apply to each test in this file. With the permission granted up front, the
// browser gives the page this position without asking.
test.use({ geolocation: HERE, permissions: ['geolocation'] })

/**
 * `amount` is the formatted text with its sign, such as `$90.00`, because a string given to
 * `toHaveAccessibleName` has to match the whole name.
 */
const seeCash = (page: Page, amount: string) =>
  // The tabs' pages stay in the DOM, hidden beneath the open page.
  expect(page.getByTestId('balance-pill').filter({ visible: true })).toHaveAccessibleName(
    `Cash, ${amount} available. Open your wallet`,
  )

test('a player can challenge another one at a price of their own, and the result counts once the game is over', async ({
  page,
}) => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { game, home, board } = await gameOnBoard()

  await openAs(page, ann, board)
  await button(page, new RegExp(`^${home} to win`)).click()
  await button(page, 'Order type: Limit order. Change').click()
  await page.getByText('Head-to-head', { exact: true }).click()
  await page.getByLabel('Search people').fill(ben.username)
  await button(page, /, Not connected — from all players$/).click()
  await button(page, /^Your price: 50/).click()
  // The price starts at 50, so two Backspaces remove its digits before 40 is typed.
  for (const key of ['Backspace', 'Backspace', '4', '0', 'Enter']) await page.keyboard.press(key)
  await button(page, '1x your unit size, $10').click()
  await confirmOrder(page)
  await expect(page.getByText('Challenge sent')).toBeVisible()
  await seeCash(page, '$90.00')

  const orders = '/markets/v2/orders'
  const { h2h_challenges } = await sendAs(ben, 'GET', `${orders}/h2h/requested`)
  expect(h2h_challenges).toHaveLength(1)
  const [{ order_id, price, amount }] = h2h_challenges
  // Ben is offered the other side of the trade. Ann's $10 at 40¢ buys 25 shares that pay $1 each,
  // so Ben pays the remaining 60¢ for each of them: 0.6 × 25 = 15. `Number` lets the check hold
  // whether the values arrive as numbers or as strings.
  expect([price, amount].map(Number)).toEqual([0.6, 15])
  await sendAs(ben, 'POST', `${orders}/h2h/accept`, { order_id })

  await button(page, 'View challenge').click()
  await page.waitForURL('**/h2h/**')
  // Ben accepted through the service and not on this page, so the reload makes the page fetch the
  // new state.
  await page.reload()
  await expect(page.getByText('1 still running')).toBeVisible()
  await expect(page.getByText('Running now')).toBeInViewport()
  await control(`/games/${game.contest_id}`, {
    status: 'final',
    away_score: 1,
    home_score: 2,
    settle: true,
  })
  await expect(page.getByText('1–0')).toBeVisible()
  await expect(page.getByText('+$15.00').first()).toBeVisible()
  await expect(page.getByText('100.0%', { exact: true })).toBeVisible()
  // Home wins 2–1, so Ann's 25 shares pay $25. The $90 left after the order becomes $115, of which
  // $15 is profit.
  await seeCash(page, '$115.00')
})

for (const width of [390, 1440]) {
  test(`at ${width} px an order challenges the player whom the bar names, or is open to everybody if it names nobody`, async ({
    page,
  }) => {
    const isWide = width === 1440
    await page.setViewportSize({ width, height: 900 })
    const player = await newPlayer({ cash: 100 })
    const rivals = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })] as const
    const { game, away, home, board } = await gameOnBoard()
    // The search field shows only on a board with many games.
    await Promise.all(Array.from({ length: 11 }, () => gameOnBoard()))
    await bid(game, 'Winner', 'home', 0.6)
    await bid(game, 'Winner', 'away', 0.3)
    // These orders name the player as the opponent, so that both rivals can be found by username
    // when `startChallenge` opens the challenges.
    for (const rival of rivals) {
      await place(rival, game.outcomes[0]?.order_context_hash ?? '', {
        price: 0.4,
        amount: 1,
        h2h_id: player.player_id,
      })
    }
    // Gets to the board by way of the challenges, with the rival already chosen. On a narrow page
    // they lie behind the `You` button and are opened by a button, while a wide page has a link.
    const startChallenge = async ({ username }: TestPlayer) => {
      if (!isWide)
        await button(page, /^You\b/)
          .filter({ visible: true })
          .click()
      await page
        .getByRole(isWide ? 'link' : 'button', { name: /^Challenges/ })
        .filter({ visible: true })
        .click()
      await page.getByRole('link', { name: username }).click()
      await button(page, `Challenge @${username}`).click()
      await expect(page.getByText(`Pick a market to challenge @${username}`)).toBeVisible()
      await button(page, 'Pro Football').click()
      await page
        .getByPlaceholder(/^Search/)
        .last()
        .fill(away)
      // Wait until the other games have been filtered out: until then, this one is still moving up.
      await expect(button(page, / to win at /)).toHaveCount(2)
    }
    // Waiting for the pressed state keeps the next step from running before the price is selected.
    // Because a second press removes a price, two picks with no order sent between them have to
    // name different teams, as they do below.
    const pick = async (team: string) => {
      const price = button(page, new RegExp(`^${team} to win at`))
      await price.click()
      await expect(price).toHaveAttribute('aria-pressed', 'true')
    }
    /** Closes the ticket. On a wide page it stays open beside the board. */
    const closeTicket = async () => {
      if (isWide) return
      await page.keyboard.press('Escape')
      await expect(page.getByTestId('ticket-confirm')).toBeHidden()
    }
    const sent = async () => {
      await button(page, '1x your unit size, $10').click()
      // The wait has to begin before the order is confirmed, since a request sent earlier would be
      // missed. It is awaited only after the confirmation, and `collar_pct` tells the order apart
      // from other requests.
      const order = page.waitForRequest(request => !!request.postData()?.includes('collar_pct'))
      await confirmOrder(page)
      // JSON can't hold undefined, so an order that is open to everybody leaves `h2h_id` out, and
      // `sent` returns undefined.
      const { h2h_id } = (await order).postDataJSON()
      await button(page, 'Done').click()
      await expect(page.getByTestId('ticket-confirm')).toBeHidden()
      // While the slip still holds the price, pressing it again would only remove it.
      await expect(button(page, 'Clear slip')).toBeHidden()
      return h2h_id
    }
    const [ann, ben] = rivals

    await openAs(page, player, board)
    // The first price is picked before anybody is challenged. Ann is then chosen, and Ben after
    // her, so the order has to name Ben, the last one chosen.
    await pick(away)
    await closeTicket()
    await startChallenge(ann)
    await pick(home)
    await expect(page.getByLabel(`Challenging @${ann.username}. Choose someone else`)).toBeVisible()
    await closeTicket()
    await startChallenge(ben)
    await pick(away)
    expect(await sent()).toBe(ben.player_id)

    // A challenge ends with its order: the next one is placed without choosing anybody, and has to
    // carry no opponent.
    await pick(away)
    expect(await sent()).toBeUndefined()

    await startChallenge(ann)
    await pick(home)
    await closeTicket()
    // The challenge is stopped while a price is already picked, and the order that follows must no
    // longer name Ann.
    await button(page, `Stop challenging @${ann.username}`).click()
    await pick(away)
    expect(await sent()).toBeUndefined()
  })
}

test('a visitor without an account can open a shared trade, which has its own page title, and copy it', async ({
  page,
}) => {
  const { player_id } = await newPlayer({ cash: 100 })
  const { title, outcomes } = await newGame()
  // The title has the form `away @ home`, so the second part is the team whose Winner outcome is
  // traded below.
  const [, home] = title.split(' @ ')
  const outcome = outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
  const order_context_hash = outcome?.order_context_hash
  const placed = await control<{ order_context: { order_ids: [string] } }>('/orders', {
    player_id,
    order_context_hash,
    price: 0.4,
    amount: 10,
  })
  const [order_id] = placed.order_context.order_ids
  // On this page a signed-out visitor may be the order's owner, so it asks them to sign in.
  await page.goto(`/portfolio/order/${order_id}`)
  await expect(button(page, 'Sign in / Sign up')).toBeVisible()
  await page.goto(`/s/order/${order_id}?refer=kickoff`)
  await expect(page).toHaveTitle(`${home} to win — 40¢ | Quorvex`)
  // This browser has no share sheet, so the app shows the link itself.
  await button(page, 'Share').click()
  // The text has to end in a digit, so a link that still ended in `?refer=kickoff` would fail
  // here.
  await expect(page.getByRole('dialog').getByText(/\/social\/order\/.*\d$/)).toBeVisible()
  await page.keyboard.press('Escape')
  await button(page, 'Copy this trade').click()
  await expect(page.getByText(`You were about to take ${home} to win.`)).toBeVisible()
  // The board beneath the ticket welcomes the new visitor.
  await expect(page.getByText('Claim it — sign up')).toBeAttached()
})
