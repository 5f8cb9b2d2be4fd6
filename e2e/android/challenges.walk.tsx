/*
 * Follows challenges and shared offers between two players, from sending to accepting, expiring,
 * refusing or sharing. The app plays one side, while the service places the rival's offers and
 * orders. Cash labels show whether a stake is held or returned, and the device's log shows what
 * was shared. Tests that need a refused order set a fault for one player and remove it before the
 * next attempt.
 */
import { waitFor } from '@testing-library/react-native'
import {
  device,
  followLink,
  openApp,
  overflowingTexts,
  screenText,
  see,
  seeGone,
  swipe,
  tap,
} from './phone'
import { bid, buy, control, gameOnBoard, newGame, newPlayer } from './service'
import { openAppAsNewPlayer, placeOffer } from './steps'
import { AWAY, HOME } from './tradingHelpers'

test('a player can accept a challenge from the bar above the tabs, and finds it in the portfolio', async () => {
  device.location = 'granted'
  const { player_id } = await openAppAsNewPlayer('/markets')
  const { player_id: rival, username } = await newPlayer({ cash: 100 })
  await placeOffer(rival, { h2h_id: player_id })
  await tap(`@${username} challenged you. Respond.`)
  // The rival offers at 40¢, so accepting costs the remaining 60¢.
  await see('your price 60¢')
  expect(overflowingTexts()).toEqual([])
  await tap('Accept')
  await tap('Confirm · 15.00')
  // The stake of 15.00 is taken from 100.00, which leaves 85.00.
  await see('Cash, $85.00 available. Open your wallet')
  await tap('Portfolio')
  await tap(`@${username} challenged you`)
  await see('1 still running')
  expect(overflowingTexts()).toEqual([])
})

test('a challenge that nobody accepts returns the stake, and both players are told', async () => {
  const { player_id } = await openAppAsNewPlayer('/h2h')
  const rival = await newPlayer({ cash: 100 })
  const { view } = await see(/^Cash, /)
  const allCash = view.props.accessibilityLabel
  // Matches a cash label whose amount doesn't begin with the present whole dollars. For "$100.00"
  // the lookahead rejects 100, so "$90.00" matches and the unchanged label doesn't.
  const lessCash = new RegExp(`^Cash, \\$(?!${allCash.match(/\d+/)})`)
  await placeOffer(player_id, { h2h_id: rival.player_id })
  await see(lessCash)
  await followLink('quorvex://portfolio')
  await tap('Withdraw challenge')
  await see(allCash)
  await followLink('quorvex://h2h')

  // A function, so that each offer gets five seconds from the moment it is placed.
  const soon = () => ({ expire_time: new Date(Date.now() + 5_000).toISOString() })
  await placeOffer(player_id, { h2h_id: rival.player_id, ...soon() })
  // The offers go in both directions, because the sender and the receiver of a lapsed challenge
  // see different messages.
  await placeOffer(rival.player_id, { h2h_id: player_id, ...soon() })
  await see('They did not answer in time — your stake is released.')
  await see('This one lapsed before you answered. Nothing was charged.')
  await see(allCash)
  expect(screenText()).not.toContain('Accept')
  await followLink('quorvex://notifications')
  await see(/^Expired\s·\s/)
  await see(new RegExp(`^${rival.username} challenged you, but time ran out`))
})

test('after a refused order, the app remembers whom the player wants to challenge, until a challenge is sent', async () => {
  device.location = 'granted'
  const rival = await newPlayer()
  const { game, away, home, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  // Both teams need a price, since the test taps one and then the other. The bids of 0.6 and 0.3
  // put the away team at 40 cents and the home team at 70.
  await bid(game, 'Winner', 'away', 0.3)
  const { player_id } = await openAppAsNewPlayer(`/h2h/${rival.player_id}`)
  await tap(/^Challenge /)
  await followLink(`quorvex:/${board}`)
  // The refusal comes in the body of a successful response, so the app has to read the status
  // there.
  const body = { placement_status: 'failed', error: 'Try another market.' }
  const path = '/markets/v2/orders/order/place'
  await control('/faults', { player_id, path, status: 200, body, times: 9 })
  const sendChallenge = async (team: string) => {
    await tap(new RegExp(`^${team} to win at`))
    await tap('Raise the amount by $5')
    await see(`Swipe to challenge @${rival.username}`)
    await swipe('ticket-confirm')
  }
  await sendChallenge(away)
  await see('Challenge not sent')
  // Without this, the second challenge would be refused as well, as the fault is set for nine
  // requests.
  await control(`/faults?player_id=${player_id}`, undefined, 'DELETE')
  await tap('Back')
  await see(`Pick a market to challenge @${rival.username}`)
  await sendChallenge(home)
  await see('Challenge sent')
  await tap('Done')
  await seeGone(`Pick a market to challenge @${rival.username}`)
})

test('a player can share a trade with a referral link, hide it from followers and show it again', async () => {
  const player = await openAppAsNewPlayer('/markets')
  const rival = await newPlayer({ cash: 100 })
  const game = await newGame()
  // The rival's 3 at 0.6 meet this order at 0.4, as the prices add up to 1. The order for 10 is
  // only partly filled.
  const orderId = await buy(player, game, HOME, 0.4, 10)
  // The order's page offers to share it only after a fill.
  await buy(rival, game, AWAY, 0.6, 3)
  const hiddenRequests = async () => {
    const calls = await control<{ path: string; body: object }[]>('/requests')
    return calls.filter(({ path }) => path.endsWith('/activity/hidden')).map(({ body }) => body)
  }
  await followLink(`quorvex://portfolio/order/${orderId}`)
  await tap('Share')
  // `[^]*` also matches line breaks, so the link may stand on a later line of the shared text.
  expect(device.log.at(-1)).toMatch(new RegExp(`^shared [^]*/s/order/${orderId}\\?refer=`))
  await tap('Hide')
  await see('Hidden from your network')
  await tap('Unhide')
  await see('Visible to your network')
  // The page shows the change before the request is sent.
  const both = [true, false].map(hidden => ({ order_id: orderId, hidden }))
  // The comparison covers order and number: one request to hide, then one to show, and no repeats.
  await waitFor(async () => expect(await hiddenRequests()).toEqual(both))
})

test('a visitor without an account can open a shared offer, and share it again', async () => {
  const { player_id } = await newPlayer({ cash: 100 })
  const orderId = await placeOffer(player_id)
  await openApp(`/s/order/${orderId}`)
  await see('40¢')
  expect(overflowingTexts()).toEqual([])
  await tap('Share')
  // A dot doesn't match a line break, so the offer has to be on the first line and the link on the
  // second.
  expect(device.log.at(-1)).toMatch(/^shared Buy at 40¢ — .*\n.*\/social\/order\/.*-o\d+$/)
})

test('a link to a shared offer that no longer exists says so, and leads to the markets', async () => {
  await openApp('/s/order/987654321')
  await see('This offer is no longer available')
  await tap('Browse markets')
  await see('Popular')
})
