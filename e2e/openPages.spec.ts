/*
 * Checks that pages which are already open follow changes made elsewhere. Each test opens its
 * pages first, then changes data by calling the service directly, which bypasses the browser, and
 * waits for the page to show the result without a reload. The wallet tests share helpers that set
 * up the payment provider's behaviour and transfer money. The last test is the broadest: it
 * changes games, a contest and a group behind five open tabs and compares each tab with its own
 * reloaded state.
 */
import { expect, type Page, test } from '@playwright/test'
import { controlConnection } from './connection'
import { bid, gameOnBoard, newGame } from './games'
import { button } from './locators'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'
import { settledLines } from './wandering/compare'

// In these tests a page stays open while its data changes on another device.

const DENVER = { latitude: 39.74, longitude: -104.99 }

/**
 * The fields of `stages` are sent beside the player's id. The tests use them to set up the wallet,
 * to decide the next payment and to let transfers clear.
 */
const changeWallet = (player: TestPlayer, stages: object) =>
  control('/payments', { player_id: player.player_id, ...stages })

/** Deposits or withdraws money with the player's bank account, as their other device would. */
async function transferOnOtherDevice(
  player: TestPlayer,
  kind: 'deposit' | 'withdraw',
  amount: number,
) {
  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  const bank = accounts.find((each: { account_type: string }) => each.account_type === 'ach')
  // A withdrawal needs a confirmed PIN first. The number must be the one that the test has given
  // to `changeWallet`, or the confirmation doesn't match.
  if (kind === 'withdraw') {
    const pin = { pin: '2468', action: 'withdraw' }
    await sendAs(player, 'POST', '/payments/v2/wallet/pin/confirm', pin)
  }
  // Comes right before the order, because it decides the outcome of the next payment.
  await changeWallet(player, { next: 'approve' })
  await sendAs(player, 'POST', '/payments/v1/orders/order/create', {
    item_order: {
      items: [{ item_id: kind === 'deposit' ? '901' : '902' }],
      amount,
      total_amount: amount,
      location: DENVER,
    },
    transaction: {
      account_id: bank.account_id,
      qv_client_id: crypto.randomUUID(),
      billing_address_id: bank.default_billing_address_id,
    },
  })
}

/**
 * Takes the parent of the label, so that a check can find the amount that stands beside it.
 */
const row = (page: Page, label: RegExp) => page.getByText(label).locator('..')

test('an open wallet shows deposits and withdrawals of other devices, and when they clear', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 50 })
  // The limit equals the deposit below, so the whole $40 can be traded with at once: 50 + 40 = 90.
  // It can't be withdrawn until it clears, so "Withdrawable" stays at $50.00 until then.
  await changeWallet(player, { pin: '2468', methods: ['bank'], instant_limit: 40 })
  await openAs(page, player, '/wallet')
  const withdrawable = row(page, /^Withdrawable$/)
  await expect(withdrawable).toContainText('$50.00')

  await transferOnOtherDevice(player, 'deposit', 40)
  await expect(page.getByTestId('available-to-trade')).toHaveText('$90.00')
  const clearing = page.getByRole('button', { name: /^Clearing/ })
  await expect(clearing).toContainText('$40.00')
  await expect(withdrawable).toContainText('$50.00')

  await changeWallet(player, { clear: true })
  await expect(withdrawable).toContainText('$90.00')
  await expect(clearing).toHaveCount(0)

  await transferOnOtherDevice(player, 'withdraw', 30)
  await expect(page.getByText(/Processing/)).toBeVisible()
  await changeWallet(player, { clear: true })
  await expect(page.getByText(/Sent/)).toBeVisible()
})

test('a deposit that arrived while the app was offline shows as not yet withdrawable', async ({
  page,
  context,
}) => {
  const player = await newPlayer({ cash: 50 })
  await changeWallet(player, { pin: '2468', methods: ['bank', 'card'], instant_limit: 40 })
  // Must come before the page opens, so that the app's connection can be cut later.
  const connection = await controlConnection(page)
  await openAs(page, player, '/wallet')
  await expect(row(page, /^Withdrawable$/)).toContainText('$50.00')

  // Cuts the live connection as well as the network, so the page can't learn of the deposit when
  // it happens. `transferOnOtherDevice` doesn't use the page and still reaches the service.
  connection.cut()
  await context.setOffline(true)
  await transferOnOtherDevice(player, 'deposit', 40)
  connection.restore()
  await context.setOffline(false)
  await expect(page.getByTestId('available-to-trade')).toHaveText('$90.00')
  await expect(row(page, /^Withdrawable$/)).toContainText('$50.00')
  // The earlier deposit has used up the instant limit of 40, so the app must announce that another
  // one would be held.
  await button(page, 'Deposit').click()
  await expect(page.getByText(/^This deposit would be held until/)).toBeVisible()
})

test('a resting order shows on the player’s other devices', async ({ page }) => {
  const player = await newPlayer({ cash: 100 })
  const { outcomes } = await newGame()
  await openAs(page, player, '/portfolio')
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  const order = { order_context_hash: outcomes[0]?.order_context_hash, price: 0.3, amount: 10 }
  await control('/orders', { player_id: player.player_id, ...order })
  await expect(page.getByText('By contest · 1')).toBeVisible()
  // The order ties up $10 of the $100, although nobody has taken it yet.
  await expect(button(page, /\$90\.00/)).toBeVisible()
})

test('an open trading history updates when a game is settled', async ({ page }) => {
  const player = await newPlayer({ cash: 100 })
  const game = await newGame()
  const home = game.outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
  // Gives the player's order a counterpart: 0.6 for the away side and 0.4 for the home side add up
  // to 1. Without a trade there would be nothing to settle.
  await bid(game, 'Winner', 'away', 0.6)
  const order = { order_context_hash: home?.order_context_hash, price: 0.4, amount: 10 }
  await control('/orders', { player_id: player.player_id, ...order })
  await openAs(page, player, '/portfolio/history')
  await expect(page.getByText('Nothing settled', { exact: true })).toBeVisible()
  await control(`/games/${game.contest_id}`, {
    status: 'final',
    away_score: 1,
    home_score: 2,
    settle: true,
  })
  await expect(page.getByRole('button', { name: /over 1 settled$/ })).toBeVisible()
})

test('an open page shows within 35 s what it would show after a reload', async ({ page }) => {
  const [player, rival] = [await newPlayer({ cash: 50 }), await newPlayer({ cash: 50 })]
  // The games change in different ways later: the first is settled, the second postponed and the
  // third goes live.
  const [decisive, { game: postponed, board }, early] = [
    await newGame(),
    // This league has no divisions. Other leagues' boards show how many games each division has, and other
    // tests add games.
    await gameOnBoard({ league_id: '14' }),
    await newGame(),
  ]
  for (const game of [postponed, early]) await bid(game, 'Winner', 'home', 0.6)
  // The order of the sides matters, because the result is unpacked as `away` and `home`. The
  // player picks the away side, which later wins 2:1.
  const [away, home] = ['away', 'home'].map(
    side =>
      decisive.outcomes.find(each => each.market === 'Winner' && each.side === side)
        ?.order_context_hash,
  )
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    player_id: rival.player_id,
    contest_ids: [decisive.contest_id],
    players: [player.player_id, rival.player_id],
    buy_in: 5,
    required_picks: 1,
  })
  const pick = '/competitions/v2/engagements/competition/pick'
  await sendAs(player, 'POST', pick, { engagement_key, order_context_hash: away })
  await sendAs(rival, 'POST', pick, { engagement_key, order_context_hash: home })
  const groups = '/social/v2/social/groups'
  const { group } = await sendAs(player, 'POST', groups, { name: 'Sunday Regulars' })

  await page.setViewportSize({ width: 1440, height: 1200 })
  const urls = [
    `/contests/${encodeURIComponent(engagement_key)}`,
    board,
    `/markets/${postponed.contest_id}?contest_type=team`,
    `/markets/${early.contest_id}?contest_type=team`,
    `/groups/${group.group_id}`,
  ]
  await openAs(page, player, urls[0])
  const pages = [page]
  for (const url of urls.slice(1)) {
    // The tabs belong to the same browser context and share its storage, so the player has to be
    // signed in just once, in the first tab.
    const newTab = await page.context().newPage()
    await newTab.goto(url)
    pages.push(newTab)
  }
  // Lets every page finish loading before anything changes. Otherwise a page could fetch the new
  // data with its first load, and the test would pass without any update.
  for (const each of pages) await settledLines(each)

  await control(`/games/${postponed.contest_id}`, { status: 'postponed' })
  await control(`/games/${early.contest_id}`, { status: 'live', away_score: 1, home_score: 3 })
  const result = { status: 'final', away_score: 2, home_score: 1, settle: true }
  // The game's result comes before the contest is settled, since the picks depend on it.
  await control(`/games/${decisive.contest_id}`, result)
  await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'settle' })
  await sendAs(player, 'POST', `${groups}/${group.group_id}/engagements`, { engagement_key })
  // One wait serves all the tabs, which have been open since before the changes. It is real time,
  // and the limit that the title promises.
  await page.waitForTimeout(35_000)

  for (const each of pages) {
    // The text must be read before the reload, which replaces it with fresh data. The URL in the
    // check below tells which tab has failed.
    const textBefore = await settledLines(each)
    await each.reload()
    expect(textBefore, each.url()).toEqual(await settledLines(each))
  }
})
