/*
 * Checks that a page shows its main content while its less important requests stay unanswered. One
 * trade is created before the tests and shared by them: a game, a position, an order and a
 * received challenge. Each entry of the table derives its path and its expected text from that
 * trade, and names the requests to hold back. A request that a page can't do without must stay off
 * its list, or the expected text never appears.
 */
import { minutesToStart } from '../controls'
import type { Game } from '../games'
import { device, type Matcher, openApp, see } from './phone'
import { control, newPlayer, place } from './service'
import { storeSession } from './steps'

const SETTINGS = 'players/v1/settings/player/me'
const PLAYER = 'players/v1/players/player/me'
const TIPS = 'players/v1/guidance/me'
const GAMES = 'events/v1/events/bulk/get'
const PORTFOLIO = 'markets/v2/portfolio/me'
/**
 * Alone, this would match all challenge requests, so the pages add the part they can spare, such
 * as `/sent`.
 */
const CHALLENGES = 'markets/v2/orders/h2h'
const DEFINITIONS = 'markets/v1/markets/all'
const TOURNAMENTS = 'markets/v2/markets/tournaments'

const HOSTS = 'Harbor Hosts'

/** Creates a game that is open for trading, and a player who has a position and a received challenge in it. */
async function createTrade() {
  // The random part makes the name unique, so a search for it on the board finds this game alone.
  const away = `Visitors ${crypto.randomUUID().slice(0, 8)}`
  const soon = { league_id: '11', starts_in_minutes: minutesToStart(), away, home: HOSTS }
  const [{ contest_id, outcomes }, player, rival] = await Promise.all([
    control<Game>('/games', soon),
    newPlayer({ cash: 100 }),
    newPlayer({ cash: 100 }),
  ])
  const hashOf = (side: string) =>
    outcomes.find(each => each.market === 'Winner' && each.side === side)?.order_context_hash ?? ''
  // Has to come before the player's order, which fills against it. $20 at 60¢ is about 33 shares.
  // The player takes 10 of them, and the rest keep the 40¢ offer on the boards.
  await place(await newPlayer({ cash: 100 }), hashOf('home'), { price: 0.6, amount: 20 })
  const order_id = await place(player, hashOf('away'), { price: 0.4, amount: 4 })
  const h2h_id = player.player_id
  await place(rival, hashOf('home'), { price: 0.4, amount: 4, h2h_id })
  // The market's id is the third part of the hash, between colons.
  const [, , market_id] = hashOf('home').split(':')
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  return { away, player, contest_id, market_id, order_id, rival }
}

let testTrade: Awaited<ReturnType<typeof createTrade>>

beforeAll(async () => {
  testTrade = await createTrade()
  storeSession(testTrade.player)
})

type Trade = typeof testTrade

type Page = {
  path: (trade: Trade) => string
  /** What the page shows once its main request has a response. */
  expected: (trade: Trade) => Matcher
  /** Requests that the page can do without. */
  optionalRequests: string[]
}

const board = ({ away }: Trade) => `/markets?league_id=11&q=${encodeURIComponent(away)}`

const PAGES: Record<string, Page> = {
  'the popular board': {
    path: () => '/markets',
    expected: () => / at \d+ cents/,
    optionalRequests: [TIPS, SETTINGS, PLAYER, GAMES, TOURNAMENTS],
  },
  'a league’s board': {
    path: board,
    expected: ({ away }) => new RegExp(`^${away} to win at 40`),
    optionalRequests: [TIPS, SETTINGS, PLAYER],
  },
  'a game’s page': {
    path: ({ contest_id }) => `/markets/${contest_id}`,
    expected: ({ away }) => new RegExp(`^${away} to win at 40`),
    optionalRequests: [TIPS, SETTINGS, PLAYER, GAMES],
  },
  'the portfolio': {
    path: () => '/portfolio',
    expected: () => 'By contest · 1',
    optionalRequests: [TIPS, PLAYER, GAMES, DEFINITIONS],
  },
  'an order’s page': {
    path: ({ order_id }) => `/portfolio/order/${order_id}`,
    expected: () => '10 @ 40¢',
    optionalRequests: [TIPS, SETTINGS, PLAYER],
  },
  'the head-to-head page of two players': {
    path: ({ rival }) => `/h2h/${rival.player_id}`,
    expected: () => 'How a head-to-head works',
    optionalRequests: [
      `${CHALLENGES}/record/`,
      `${CHALLENGES}/history/`,
      `${CHALLENGES}/requested`,
      `${CHALLENGES}/sent`,
      PORTFOLIO,
      SETTINGS,
    ],
  },
  'the list of challenges': {
    path: () => '/h2h',
    // This button belongs to the rival's challenge, so the received challenges have to load even
    // though the sent ones don't.
    expected: () => 'Decline',
    optionalRequests: [`${CHALLENGES}/sent`, PORTFOLIO, TIPS, SETTINGS],
  },
}

test.each(Object.entries(PAGES))(
  '%s shows its main content while its other requests get no response',
  async (_page, { path, expected, optionalRequests }) => {
    // Has to be set before the app opens, because the first requests go out at once. The paths
    // match anywhere in the method and URL.
    device.unansweredRequests = new RegExp(optionalRequests.join('|'))
    await openApp(path(testTrade))
    await see(expected(testTrade))
  },
)
