/*
 * Checks that boards, game pages and order books show current prices, and that failures and
 * postponements don't look like empty markets. Bids go in through the service while the app is
 * open, and the tests wait for the new price to appear. A bid at price p for one side offers the
 * other side at 1 − p, which gives the cents expected here. Failures are produced by truncating
 * responses that match a pattern, and are lifted before a retry.
 */
import {
  device,
  followLink,
  openApp,
  screenText,
  see,
  seeGone,
  switchAppAndBack,
  tap,
  type,
  waitForResponses,
} from './phone'
import { bid, control, gameOnBoard, newGame, newPlayer } from './service'
import { openAppSignedIn } from './steps'

// Lists render only the rows that fit the screen, so a tall screen shows the whole page.
beforeAll(() => {
  device.screen = { width: 412, height: 2_000 }
})

test('every trade updates the prices on the board, on the game’s page and in its order book', async () => {
  const { game, away, home, board } = await gameOnBoard()
  await openApp(board)
  await see(`${away} to win, set your price`)
  // The home bid of 0.45 leaves the away team at 55 cents. Until then there was no price to show.
  await bid(game, 'Winner', 'home', 0.45)
  await see(`${away} to win at 55 cents`)

  await tap('View game')
  await see('Winner')
  await bid(game, 'Winner', 'home', 0.47)
  await see(`${away} to win at 53 cents`)
  // Matches the resting home bid, as 0.53 and 0.47 add up to 1. The order book therefore counts
  // one trade.
  await bid(game, 'Winner', 'away', 0.53)
  await tap('Winner order book')
  await see('1 trade')
  await tap(`Back to ${game.title}`)
  await see('Search markets and players')

  await tap('Markets')
  await bid(game, 'Winner', 'home', 0.48)
  await see(`${away} to win at 52 cents`)
  await see(`${home} to win at 48 cents`)
})

test('a game that is missing from its league’s list of prices still shows its own prices', async () => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer()
  await bid(game, 'Winner', 'home', 0.6)
  const { player_id } = player
  // The portfolio opens first, so that the fault is in place before the app reads the board.
  await openAppSignedIn(player, '/portfolio')
  // A successful but empty list, so the app sees no error and has to get the game's prices in
  // another way.
  const body = { contests: [], next_cursor: '100' }
  const path = '/markets/v2/markets/available?league_id='
  await control('/faults', { player_id, path, status: 200, body, times: 99 })
  // `board` begins with a slash, so the link gets the usual two slashes after the scheme.
  await followLink(`quorvex:/${board}`)
  await see(`${away} to win at 40 cents`)
  // A second bid shows that price changes also reach a game that the list leaves out.
  await bid(game, 'Winner', 'home', 0.65)
  await see(`${away} to win at 35 cents`)
})

test.each([
  ['prices', /available\?league_id=11/, "Couldn't load the prices."],
  ['games', /league\/date\/11/, "Couldn't load the schedule"],
])('a board whose %s can’t be loaded says so and offers a retry', async (_what, reads, message) => {
  const { away, board } = await gameOnBoard()
  device.truncatedResponses = reads
  await openApp(board)
  await see(message)
  // A failed load must not be presented as a league without markets.
  expect(screenText()).not.toMatch(/Markets soon|Nothing to trade/)
  device.truncatedResponses = undefined
  await tap('Try again')
  await see(`${away} to win, set your price`)
})

test('a game’s page offers a retry when it can’t be loaded, and then lets the player search its markets', async () => {
  const game = await newGame()
  device.truncatedResponses = /available\?contest_id/
  await openApp(`/markets/${game.contest_id}`)
  await see("Couldn't load this contest")
  device.truncatedResponses = undefined
  await tap('Try again')
  await see('Winner')
  expect(screenText()).toContain('No depth')

  await type('Search markets and players', 'overtime')
  await seeGone('Winner')
  await see('Overtime')
  await type('Search markets and players', 'zzz')
  await see('Nothing matches "zzz"')
  await tap('Clear search')
  await see('Winner')
})

test('a market’s page opens at the line that the game’s page shows, and stays at a line that the player selects', async () => {
  const game = await newGame()
  await bid(game, 'Total', 'under', 0.3, 44.5)
  // The two bids put "over" at 70 cents for 44.5 and at 50 cents for 47.5. The market's page opens
  // at 47.5.
  await bid(game, 'Total', 'under', 0.5, 47.5)
  await openApp(`/markets/${game.contest_id}`)
  await tap('Total order book')
  await see('Over 47.5 at 50 cents')
  await tap('44.5')
  await see('Over 44.5 at 70 cents')
  await bid(game, 'Total', 'under', 0.2, 41.5)
  // Waits for the new line first. Only then does the unchanged 44.5 show that an update doesn't
  // move the selection.
  await see('41.5')
  await see('Over 44.5 at 70 cents')
})

test('a postponed game shows as postponed, without a score', async () => {
  const { game, away, board } = await gameOnBoard()
  await control(`/games/${game.contest_id}`, { status: 'postponed' })
  await openApp(board)
  await see(away)
  await see('Postponed')
  // The second pattern finds a lone 0 between two separators of the screen's text, which would be
  // a score.
  expect(screenText()).not.toMatch(/Markets soon|\| 0 \|/)
})

test('a postponed game shows its prices again once it continues', async () => {
  const { game, away, board } = await gameOnBoard()
  await control(`/games/${game.contest_id}`, { status: 'postponed' })
  await openApp(board)
  await see('Postponed')
  await control(`/games/${game.contest_id}`, { status: 'live' })
  await bid(game, 'Winner', 'home', 0.6)
  // Lets the responses come in before the league's board is made to fail.
  await waitForResponses({ againAfterMs: 1_500 })
  // The league's board can't be refetched from here on, so the price must come from a push.
  device.truncatedResponses = /available\?league_id/
  await switchAppAndBack({ minutes: 1 })
  await see(`${away} to win at 40 cents`)
})

test('a link to a market that names no contest says that the market is no longer available', async () => {
  await openApp('/markets/market/101')
  await see('This market is no longer available.')
})
