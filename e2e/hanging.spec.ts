/*
 * Checks that a page shows its main answer while the calls it can do without are held back, and
 * that this answer doesn't move as they arrive. Each case gets a fresh trade, and its calls are
 * held before its page is opened. They are then released one by one, with the position measured
 * again after each. A last test does the same for the suggestions in an empty activity feed,
 * without measuring.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { bid, gameOnBoard } from './games'
import { control, newPlayer, openAs, SERVICE, type TestPlayer } from './service'

/** A call that hangs does so for a minute. */
const LONG_BEFORE_IT_COMES = { timeout: 30_000 }

type Trade = Awaited<ReturnType<typeof gameOnBoard>> & {
  player: TestPlayer
  order_id: string
  rival: TestPlayer
}

/** A player who holds something in a game that can be traded. */
async function trade(): Promise<Trade> {
  const [listed, player, rival] = await Promise.all([
    gameOnBoard(),
    newPlayer({ cash: 100 }),
    newPlayer({ cash: 100 }),
  ])
  const { outcomes } = listed.game
  // Comes before the player's order, which needs an offer to fill it. 60¢ on the home team offers
  // the away team at 40¢, and 20 buys about 33 contracts, so some are still on offer at 40¢ after
  // the player has taken 10.
  await bid(listed.game, 'Winner', 'home', 0.6)
  const { order_context } = await control<{ order_context: { order_ids: string[] } }>('/orders', {
    player_id: player.player_id,
    order_context_hash: outcomes.find(({ market, side }) => market === 'Winner' && side === 'away')
      ?.order_context_hash,
    price: 0.4,
    amount: 4,
  })
  const [order_id = ''] = order_context.order_ids
  // With `h2h_id` this order is a challenge to the player, which gives the list of challenges its
  // “Decline” button.
  await control('/orders', {
    player_id: rival.player_id,
    order_context_hash: outcomes[0]?.order_context_hash,
    price: 0.4,
    amount: 4,
    h2h_id: player.player_id,
  })
  return { ...listed, player, order_id, rival }
}

/** Whoever asks for it waits for as long as the page stands. Gives the way to let it through. */
async function hang(page: Page, path: string): Promise<() => void> {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  // The star takes in a query, or an ID after a path that ends in a slash. All matching requests
  // wait for the same promise, so those made after the release pass at once.
  await page.route(`${SERVICE}${path}*`, async route => {
    await released
    // The page may be gone or may have cancelled the request by now. Without the catch, that
    // rejection would fail the test.
    await route.continue().catch(() => undefined)
  })
  return release
}

/** Where it stands once the page has been drawn. */
async function placeOf(shown: Locator): Promise<number> {
  await shown.page().evaluate(async () => {
    for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame)
  })
  // Measured from the top of the viewport, so scrolling would count as a move too. Rounding hides
  // shifts of a fraction of a pixel.
  return shown.evaluate(element => Math.round(element.getBoundingClientRect().top))
}

/**
 * Used both as the start of a route's pattern and as text to find in a response's URL, so these
 * must stay plain paths.
 */
const SETTINGS = '/players/v1/settings/player/me'
const PLAYER = '/players/v1/players/player/me'
const TIPS = '/players/v1/guidance/me'
const GAMES = '/events/v1/events/bulk/get'
const PRICES = '/markets/v2/markets/available'
const BOOKS = '/markets/v2/portfolio/me'
const CHALLENGES = '/markets/v2/orders/h2h'
const SUGGESTIONS = '/social/v2/social/suggestions'
const DEFINITIONS = '/markets/v1/markets/all'
const TOURNAMENTS = '/markets/v2/markets/tournaments'

type Case = {
  name: string
  /**
   * A function, because the cases are listed before any test has made its trade.
   */
  path: (trade: Trade) => string
  /** The page's main answer, on the screen. */
  main: (page: Page, trade: Trade) => Locator
  /** What it can do without. */
  without: string[]
}

const PAGES: Case[] = [
  {
    name: 'the popular board',
    path: () => '/markets',
    main: page => page.getByLabel(/ at \d+ cents/).first(),
    without: [TIPS, SETTINGS, PLAYER, GAMES, TOURNAMENTS],
  },
  {
    name: 'a league’s board',
    path: ({ board }) => board,
    main: (page, { away }) => page.getByLabel(`${away} to win at 40 cents`),
    without: [TIPS, SETTINGS, PLAYER, TOURNAMENTS],
  },
  {
    name: 'a league’s games',
    // The same address as in the case before, but with the prices held: the teams must show
    // without them.
    path: ({ board }) => board,
    main: (page, { away }) => page.getByText(away, { exact: true }),
    without: [PRICES, DEFINITIONS],
  },
  {
    name: 'a game',
    path: ({ game }) => `/markets/${game.contest_id}`,
    main: (page, { away }) => page.getByLabel(`${away} to win`).first().getByText('40¢'),
    without: [TIPS, SETTINGS, PLAYER, GAMES],
  },
  {
    name: 'the portfolio',
    path: () => '/portfolio',
    main: page => page.getByText('By contest · 1'),
    without: [TIPS, SETTINGS, PLAYER, GAMES, DEFINITIONS],
  },
  {
    name: 'an order',
    path: ({ order_id }) => `/portfolio/order/${order_id}`,
    // An amount of 4 at a price of 0.4 makes 4 / 0.4 = 10 contracts.
    main: page => page.getByText('10 @ 40¢'),
    without: [TIPS, SETTINGS, PLAYER],
  },
  {
    name: 'the page of two rivals',
    path: ({ rival }) => `/h2h/${rival.player_id}`,
    main: page => page.getByText('How a head-to-head works'),
    without: [
      `${CHALLENGES}/record/`,
      `${CHALLENGES}/history/`,
      `${CHALLENGES}/requested`,
      `${CHALLENGES}/sent`,
      BOOKS,
      SETTINGS,
    ],
  },
  {
    name: 'the list of challenges',
    path: () => '/h2h',
    main: page => page.getByRole('button', { name: 'Decline' }),
    without: [`${CHALLENGES}/sent`, BOOKS, TIPS, SETTINGS],
  },
  {
    name: 'the activity feed',
    path: () => '/activity',
    main: page => page.getByText('Nothing from your network yet'),
    without: [SUGGESTIONS],
  },
]

for (const { name, path, main, without } of PAGES) {
  test(`${name} waits for nothing but its own answer`, async ({ page }) => {
    const own = await trade()
    await openAs(page, own.player)
    const held = await Promise.all(
      without.map(async call => ({ call, release: await hang(page, call) })),
    )
    // Returns once the navigation is committed, and leaves the waiting to the check below.
    await page.goto(path(own), { waitUntil: 'commit' })
    const shown = main(page, own)
    await expect(shown).toBeVisible(LONG_BEFORE_IT_COMES)

    const place = await placeOf(shown)
    for (const { call, release } of held) {
      // Starts listening before the release, or a quick response could be missed. It also means
      // that `without` may list only calls that the page really makes: for any other, this wait
      // would time out.
      const answered = page.waitForResponse(response => response.url().includes(call))
      release()
      await (await answered).finished()
      expect(await placeOf(shown), `once ${call} has come`).toBe(place)
    }
  })
}

test('whoever follows nobody finds people to follow, also when the service tells it late', async ({
  page,
}) => {
  // Held before `openAs`, which here opens the page under test itself.
  const release = await hang(page, SUGGESTIONS)
  await openAs(page, await newPlayer(), '/activity')
  await expect(page.getByText('Nothing from your network yet')).toBeVisible(LONG_BEFORE_IT_COMES)
  release()
  await expect(page.getByText('Find friends by username')).toBeVisible()
})
