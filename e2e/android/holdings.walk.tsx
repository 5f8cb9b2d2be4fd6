/*
 * Checks what the portfolio shows while positions are bought, sold, cancelled, challenged and
 * settled. Most tests first place orders for two players by direct requests, then open the app as
 * one of them and read the page. `buy` takes a price and a stake in dollars, so stake divided by
 * price gives the number of contracts. Bids on opposite outcomes fill each other when their prices
 * add up to a dollar, which is why the order and the amounts of the calls decide the figures
 * expected later. Parlays have their own helpers at the end.
 */
import type { TestPlayer } from '../controls'
import {
  device,
  followLink,
  goBack,
  screenText,
  see,
  seeGone,
  seeText,
  swipe,
  tap,
  type,
  waitForResponses,
} from './phone'
import { buy, control, gameOnBoard, newGame, newPlayer, sendAs } from './service'
import { openAppSignedIn } from './steps'
import { AWAY, DENVER, HOME, resetBeforeEach, seeCash } from './tradingHelpers'

resetBeforeEach()

test('a toast tells the player about a fill on any page, and the order’s page shows the next fills', async () => {
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  const [, home = ''] = game.title.split(' @ ')
  await buy(player, game, HOME, 0.4, 20)
  await openAppSignedIn(player, '/portfolio')
  await see(/1 working$/)
  await tap('Markets')
  // The player wants 20 / 0.40 = 50 contracts. Each of the other player's orders buys 15 / 0.60 =
  // 25 of the opposite side, so the first fills half and the second the rest.
  await buy(other, game, AWAY, 0.6, 15)
  await see(`Filled · ${home} to win — 25 @ 40¢`)
  await tap('View')
  await see('Still working')
  await see('25 @ 40¢')
  // The open page updates itself while the rest of the order fills.
  await buy(other, game, AWAY, 0.6, 15)
  await see('50 @ 40¢')
  await seeGone('Cancel order')
})

test('a sale with a profit returns the cost at once, and the profit when the game settles', async () => {
  const { game, away } = await gameOnBoard()
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  await buy(other, game, HOME, 0.6, 6)
  await buy(player, game, AWAY, 0.4, 4)
  // The first two orders fill each other with 10 contracts. This third one stays as a bid of 55¢,
  // large enough to buy them all: the sale brings $5.50, of which $4.00 is cost and $1.50 profit.
  await buy(other, game, AWAY, 0.55, 20)
  await openAppSignedIn(player, `/portfolio?focus=${game.contest_id}`)
  await seeCash('$96.00')
  await tap(/10 @ 40¢/)
  await tap('Sell position')
  await tap('Sell all')
  await see('$4.00 back when it sells · $1.50 when the game settles, unless it’s a push')
  await swipe('ticket-confirm')
  await see('Sold at 55¢')
  await tap('Done')
  await seeCash('$100.00')

  // The home team wins, so the outcome that was sold loses. The profit is paid all the same:
  // 100.00 + 1.50.
  const result = { status: 'final', away_score: 0, home_score: 1, settle: true }
  await control(`/games/${game.contest_id}`, result)
  await seeCash('$101.50')
  await see('Settled')
  await see('Settled after your sale')
  await followLink('quorvex://portfolio/history')
  await tap(/over 1 settled$/)
  await see(`${away} to win`)
  await see('Sold')
  expect(screenText()).toContain('+$1.50')
})

test('a position can be sold once the rest of its order is cancelled, but not while its game is postponed', async () => {
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  await buy(other, game, HOME, 0.6, 6)
  // Of 10 / 0.40 = 25 contracts, 10 fill at once against the other player's 6 / 0.60, and 15 keep
  // working, which hides the sale until they are cancelled.
  await buy(player, game, AWAY, 0.4, 10)
  await openAppSignedIn(player, `/portfolio?focus=${game.contest_id}`)
  await tap(/10 @ 40¢/)
  await see('Cancel order')
  expect(screenText()).not.toContain('Sell position')
  await tap('Cancel order')
  await tap('Cancel order')
  await see('Sell position')
  await buy(player, game, HOME, 0.2, 5)
  await control(`/games/${game.contest_id}`, { status: 'postponed' })
  await see('Postponed')
  expect(screenText()).not.toContain('Sell position')
  await followLink('quorvex://notifications')
  await see(/^Market closed\s·\s/)
})

test('a player can search working orders by game, and cancel one or all of them', async () => {
  const player = await newPlayer({ cash: 100.01 })
  const games = [await newGame(), await newGame(), await newGame()] as const
  for (const game of games) await buy(player, game, HOME, 0.3, 10)
  // A fourth order on the first game keeps contests and orders apart: the page counts 3 contests,
  // and 3 orders remain after one of the 4 is cancelled.
  await buy(player, games[0], HOME, 0.2, 5)
  await openAppSignedIn(player, '/portfolio')
  await see('By contest · 3')
  const [, title = ''] = games[0].title.split(' @ ')
  await type('Search your positions', title)
  await see('By contest · 1 of 3')
  await tap(new RegExp(`${title}\\. 0 positions`))
  await tap(/Buying · working/)
  await tap('Cancel order')
  await tap('Cancel order')
  await see('Order cancelled.')
  await seeGone('Cancel order')

  await followLink('quorvex://portfolio')
  await tap('Cancel working orders · 3')
  await tap('Cancel 3')
  await see('3 orders cancelled')
  await see('Nothing open yet')
  // The odd cent shows that all $35 in stakes came back to the exact balance.
  await seeCash('$100.01')
})

test('a settled position appears in the month’s history with its exact profit', async () => {
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  // Both sides get 25 contracts. The home win pays $25.00 for the $10.00 staked, which makes +15
  // and 150%.
  await buy(player, game, HOME, 0.4, 10)
  await buy(other, game, AWAY, 0.6, 15)
  const result = { status: 'final', away_score: 1, home_score: 2, settle: true }
  await control(`/games/${game.contest_id}`, result)
  // Cutting the answer short makes the page tell a failed read from an empty history. It has to be
  // undone before the retry.
  device.truncatedResponses = /portfolio\/history/
  await openAppSignedIn(player, '/portfolio/history')
  await see(/^Couldn't load/)
  expect(screenText()).not.toContain('Nothing settled')
  device.truncatedResponses = undefined
  await tap('Try again')
  await tap(/: \+15 over 1 settled$/)
  await see('+150% return on $10.00 traded')
  await tap(/ to win$/)
  await see('Order')
  await see('Final')
})

test('when the player’s settings can’t be loaded, the portfolio shows an error, not an empty state', async () => {
  device.truncatedResponses = /settings\/player\/me/
  await openAppSignedIn(await newPlayer({ practice: 100 }), '/portfolio')
  await see("Couldn't load your portfolio")
  device.truncatedResponses = undefined
  await tap('Try again')
  await see('Nothing open yet')
})

test('a player can accept a received challenge for its stake, and withdraw a sent one', async () => {
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  // At 40¢ the rival's $8 stands for 20 contracts, and accepting them costs 20 × 0.60 = $12. With
  // $20 held by the player's own challenge, 100 − 20 − 12 leaves $68, and withdrawing gives the 20
  // back.
  await buy(rival, game, HOME, 0.4, 8, { h2h_id: player.player_id })
  await buy(player, game, HOME, 0.4, 20, { h2h_id: rival.player_id })
  await openAppSignedIn(player, '/portfolio')
  await see(`@${rival.username} challenged you`)
  await tap('Accept')
  await seeCash('$68.00')
  expect(screenText()).not.toContain('Waiting on you')
  // Wait until the page has updated after the acceptance.
  await waitForResponses({ againAfterMs: 1_000 })
  await tap('Withdraw challenge')
  await see('Challenge withdrawn.')
  await seeCash('$88.00')
})

test('a player with a position from a challenge can still cancel working orders on the same outcome', async () => {
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  const order_id = await buy(player, game, HOME, 0.6, 30, { h2h_id: rival.player_id })
  await sendAs(rival, '/markets/v2/orders/h2h/accept', { order_id, location: DENVER })
  // The accepted challenge gave 50 contracts for $30. This bid and the next fill each other and
  // add 10 for $3, so 60 cost $33, or 55¢ each.
  await buy(rival, game, AWAY, 0.7, 7)
  await buy(player, game, HOME, 0.3, 3)
  // This order and the next stay open: one that anyone can fill, and a challenge. Just the first
  // is cancelled below, hence `1 order cancelled`.
  await buy(player, game, HOME, 0.2, 2)
  await buy(player, game, HOME, 0.1, 1, { h2h_id: rival.player_id })
  // This is the bid that a sale would meet: 25¢ against a cost of 55¢ is −54.5%.
  await buy(rival, game, HOME, 0.25, 5)
  await openAppSignedIn(player, `/portfolio?focus=${game.contest_id}`)
  await see('60 @ 55¢ · sell 25¢')
  await see('−54.5% vs cost')
  await tap('Cancel working orders')
  await see(/Challenges you have sent stay open\.$/)
  await tap('Cancel order')
  await see('1 order cancelled')

  const result = { status: 'final', away_score: 0, home_score: 1, settle: true }
  await control(`/games/${game.contest_id}`, result)
  await followLink('quorvex://portfolio/history')
  await tap(/over 1 settled$/)
  await see(`Head-to-head vs @${rival.username}`)
})

describe('parlays', () => {
  const send = (player: TestPlayer, action: string, body: object) =>
    sendAs(player, `/markets/v2/parlays/parlay/${action}`, { ...body, location: DENVER })

  /** Offers a parlay on the home teams of two new games, at even odds: a stake of $1 wins $3. */
  async function offer(
    player: TestPlayer,
    details: { offer_side: string; offer_amt: number; market_type: string },
  ) {
    const games = [await newGame(), await newGame()]
    const name = `${details.offer_amt} on a double of ${player.username}`
    // Odds of +100 double the stake on each leg: 1 × 2 × 2 = 4 comes back, the stake included.
    const legs = games.map(({ outcomes }) => ({ ...outcomes[1], odds: 100 }))
    await send(player, 'create', { ...details, name, legs })
    return name
  }

  test('a player can take part of an offer and follow it in the portfolio', async () => {
    const house = await newPlayer({ practice: 100 })
    const name = await offer(house, {
      offer_side: 'maker',
      offer_amt: 60,
      market_type: 'FREE',
    })
    device.truncatedResponses = /parlays\/open/
    await openAppSignedIn(await newPlayer({ practice: 80 }), '/markets/parlays')
    await see('Try again')
    device.truncatedResponses = undefined
    await tap('Try again')
    // No other test offers parlays for free play, so this offer is the newest there and listed first.
    await tap('Free play')
    await see(name)
    await tap('Take this parlay')
    // The maker's 60 covers a risk of 20 at 3 to 1, so one cent more is refused, and a risk of 5
    // wins 15.
    await type('Risk (max 20.00)', '20.01')
    await see('That is more than the 20.00 left on this offer.')
    await type('Risk (max 20.00)', '5')
    await seeText(/To win \| Z *\|? *15\.00/)
    await tap('Take it')
    await see('Parlay filled')

    // The balance shows cash at first, and has to be switched before 80 − 5 = 75 can be read.
    await tap(/^Cash, /)
    await tap('balance-zelto')
    await tap('Close')
    await see(/^Zelto Coins, Z75\.00/)
    await tap('Portfolio')
    await see(name)
    await tap('See what happened')
    await see('2 of 2 legs still live')
    await see('You backed it')
  })

  test('a player can cancel an offer of their own, and gets the stake back', async () => {
    const player = await newPlayer({ cash: 50 })
    const details = { offer_side: 'taker', market_type: 'FOR_MONEY' }
    const first = await offer(player, { ...details, offer_amt: 20 })
    const second = await offer(player, { ...details, offer_amt: 7 })
    await openAppSignedIn(player, '/portfolio')
    await seeCash('$23.00')
    // The labels tapped next can occur once per offer and the first match is used, so the older
    // offer has to be on top.
    expect(screenText().indexOf(first)).toBeLessThan(screenText().indexOf(second))
    await tap('See what happened')
    await see('20.00 of your offer is still open.')
    await goBack()
    await tap('Cancel')
    await tap('Cancel parlay')
    await seeGone(first)
    await see(second)
    await seeCash('$43.00')
  })
})
