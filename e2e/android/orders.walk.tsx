/*
 * Plays out trades on the simulated phone, from tapping an offer to the cash that is left. The
 * tests first put the other side of the market in place through the service, then open the app
 * signed in, choose an outcome and an amount, and swipe to confirm. The two outcomes of a market
 * share one book: a bid of 60¢ for one is an offer of the other at 40¢, so a price on the screen
 * is often 100¢ minus a price in the setup. Faults, location and screen size are set before the
 * app opens.
 */
import { device, screenText, see, seeGone, swipe, tap, waitForResponses } from './phone'
import { bid, buy, control, gameOnBoard, newGame, newPlayer } from './service'
import { openAppSignedIn } from './steps'
import { AWAY, HOME, resetBeforeEach, seeCash } from './tradingHelpers'

const PLACE_ORDER = '/markets/v2/orders/order/place'
/**
 * Lies in Washington, the state that the ticket names when it refuses cash. The phone's initial
 * position, 40.7 and -74, is outside it.
 */
const SEATTLE = { latitude: 47.6, longitude: -122.33 }
/** Asserts whether the open ticket can be sent. */
const isReady = async (ready: boolean) => {
  // Looks once, as soon as the button is there, and doesn't wait for its state to change. `toBe`
  // needs a real boolean, so a button without `aria-disabled` fails for either value of `ready`.
  const { view } = await see('ticket-confirm')
  expect(view.props['aria-disabled']).toBe(!ready)
}

resetBeforeEach()

test('an order takes the available offers, and its remainder rests until another player fills it', async () => {
  const { game, away, board } = await gameOnBoard()
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  // $30 at 60¢ is 50 shares, so 50 shares of the away team are on offer at 40¢. Together they cost
  // $20.
  await buy(other, game, HOME, 0.6, 30)
  await openAppSignedIn(player, board)
  await tap(`${away} to win at 40 cents`)
  await tap('Amount 0 dollars')
  for (const key of ['5', '0', 'Done']) await tap(key)
  await see('Splits in two')
  await see('$20.00 fills now, $30.00 rests. Why?')
  // $50 at 40¢ is 125 shares. They pay $125 if the team wins, $75 more than they cost.
  expect(screenText()).toMatch(/125.00 shares.*\$75.00/)
  await swipe('ticket-confirm')
  await see('Partly filled at 40¢')
  await tap('Done')
  // The resting $30 has left the balance too, not just the $20 that filled.
  await seeCash('$50.00')

  // The remainder is 75 shares at 40¢, and $45 at 60¢ is exactly 75 shares, so this order fills
  // all of it.
  await buy(other, game, HOME, 0.6, 45)
  await tap(/^Your position/)
  await see('125 @ 40¢')
})

test('a toast reports the fill of a resting order, but not of an order whose result is on the screen', async () => {
  const { game, away, board } = await gameOnBoard()
  const [player, other] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  await buy(player, game, AWAY, 0.39, 3.9)
  await openAppSignedIn(player, board)
  await seeCash('$96.10')
  // These 10 shares at 61¢ meet the player's 10 at 39¢, as the two prices add up to 100¢. The app
  // is already open, so the fill happens while the player looks on.
  await buy(other, game, HOME, 0.61, 6.1)
  await see(`Filled · ${away} to win — 10 @ 39¢`)
  await waitForResponses()
  await buy(other, game, HOME, 0.6, 30)
  await tap(new RegExp(`^${away} to win at 40 cents`))
  await tap('1x your unit size, $10')
  await swipe('ticket-confirm')
  await see('Filled at 40¢')
  // $10 at 40¢ is 25 shares, so a toast about this order would contain these words.
  expect(screenText()).not.toContain('25 @ 40¢')
})

test('a refused order costs nothing, and the player can try again', async () => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await bid(game, 'Winner', 'home', 0.6)
  // The refusal arrives with status 200, so only the body tells the app that the order failed.
  const body = { placement_status: 'failed', error: 'This market is closed.' }
  await control('/faults', {
    player_id: player.player_id,
    path: PLACE_ORDER,
    status: 200,
    body,
    times: 1,
  })
  await openAppSignedIn(player, board)
  await tap(`${away} to win at 40 cents`)
  await tap('1x your unit size, $10')
  await swipe('ticket-confirm')
  await see('Order not placed')
  await see("Order didn't go through — This market is closed.")
  await see('This market is closed.')
  // The fault was set for one request, so the second attempt gets through. The ticket has to keep
  // its $10 in the meantime.
  await tap('Try again')
  await see('Amount 10 dollars')
  await swipe('ticket-confirm')
  await see('Filled at 40¢')
  await tap('Done')
  await seeCash('$90.00')
})

test('the result and the cost of an order show even without pushes', async () => {
  const { game, away, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await bid(game, 'Winner', 'home', 0.6)
  // With the socket refused, the fill and the new balance have to reach the app through its own
  // requests.
  await control('/socket', { player_id: player.player_id, action: 'refuse' })
  await openAppSignedIn(player, board)
  await tap(`${away} to win at 40 cents`)
  await tap('1x your unit size, $10')
  await swipe('ticket-confirm')
  await see('Filled at 40¢')
  await tap('Done')
  await seeCash('$90.00')
})

test('where real money is unlawful, an order can’t use cash, but can use practice money', async () => {
  device.position = SEATTLE
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAppSignedIn(await newPlayer({ cash: 100, practice: 1000 }), board)
  await tap(`${away} to win at 40 cents`)
  await tap('1x your unit size, $10')
  await see('Real-money trading isn’t available in Washington.')
  await isReady(false)
  await tap(/^Trading with cash/)
  // The outcome and the amount survive the change of balance, so the swipe below needs no new
  // choice.
  await tap('balance-zelto')
  await tap('Close')
  await swipe('ticket-confirm')
  await see('Filled at 40¢')
  await tap('Done')
  await see(/^Zelto Coins, Z990\.00/)
})

test('a sale keeps the price that was shown when the swipe began, even if the bids change during the swipe', async () => {
  const { game } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await bid(game, 'Winner', 'home', 0.6)
  await buy(player, game, AWAY, 0.4, 4)
  // An order at 20¢ doesn't reach the offers at 40¢, so it rests, while the order above got its 10
  // shares at once.
  await buy(player, game, AWAY, 0.2, 5)
  // This bid first takes the remaining offers at 40 cents. The rest of it stays in the book, at 55 cents.
  await bid(game, 'Winner', 'away', 0.55)
  await bid(game, 'Winner', 'away', 0.05)
  await openAppSignedIn(player, `/portfolio?focus=${game.contest_id}`)
  await tap(/10 @ 40¢/)
  await tap('Sell position')
  await tap('Sell all')
  await see('sells now at this or better')
  await swipe('ticket-confirm', async () => {
    // Home at 46¢ and away at 55¢ add up to more than 100¢, so this bid uses up the 55¢ bid that
    // the sale was going to meet. Waiting for the new text makes sure that the changed book is on
    // the screen before the thumb is released.
    await bid(game, 'Winner', 'home', 0.46)
    await see('Your offer rests at')
  })
  await see('Unsold — offered at 55¢')
  // The page where the sale started shows it, too.
  await tap('View this order')
  await see('Sale working')
  await tap('Cancel')
  await tap('Cancel order')
  await see('Order cancelled.')
  await seeGone('Sale working')
})

describe('on a wide screen', () => {
  beforeEach(() => {
    device.screen = { width: 1440, height: 2_000 }
  })

  test('a player can change the line of a limit order, and the order book shows its price while they type', async () => {
    const game = await newGame()
    const [away] = game.title.split(' @ ')
    await bid(game, 'Spread', 'home', 0.55, -3.5)
    const market = `/markets/market/102?contest_id=${game.contest_id}`
    await openAppSignedIn(await newPlayer({ cash: 100 }), market)
    await tap(`${away} +3.5, take up to 45¢, $16`)
    await see('Amount 16 dollars')
    await tap('Your price: 45. Edit')
    // Delete turns 45 into 4, and 0 makes it 40.
    for (const key of ['Delete', '0', 'Done']) await tap(key)
    // The book shows the order from the other side: 40¢ for the away team is 60¢ for the home
    // team.
    await see('rests 60¢')
    await tap('Raise the line by a half')
    await see(`${away} +4`)
    await swipe('ticket-confirm')
    await see('Unfilled — working at 40¢')
    await tap('View this order')
    await see(`${away} +4`)
  })

  test('selecting another outcome replaces the one on the ticket', async () => {
    const { game, away, home, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.45)
    // The bids add up to 85¢, so they don't fill each other, and both outcomes have an offer: away
    // at 55¢ and home at 60¢.
    await bid(game, 'Winner', 'away', 0.4)
    const isPressed = async (name: string) =>
      (await see(name)).view.props.accessibilityState?.selected
    await openAppSignedIn(await newPlayer(), board)
    await tap(`${away} to win at 55 cents`)
    await see(`${game.title} · Moneyline`)
    expect(await isPressed(`${away} to win at 55 cents`)).toBe(true)
    await tap(`${home} to win at 60 cents`)
    expect(await isPressed(`${home} to win at 60 cents`)).toBe(true)
    expect(await isPressed(`${away} to win at 55 cents`)).toBe(false)
  })

  test('a price selected in the order book becomes the ticket’s limit', async () => {
    const game = await newGame()
    await bid(game, 'Total', 'under', 0.5, 47.5)
    await bid(game, 'Total', 'under', 0.48, 47.5)
    await openAppSignedIn(await newPlayer(), `/markets/market/103?contest_id=${game.contest_id}`)
    // The two bids offer $20 worth of shares at 50¢, and another $21.67 worth at 52¢.
    await tap('Over 47.5, take up to 52¢, $42')
    await see('Your price: 52. Edit')
    // The row rounds the total of $41.67 up to $42, but the ticket takes only the whole dollars
    // that the offers can cover.
    await see('Amount 41 dollars')
    await tap('Over 47.5, take up to 50¢, $20')
    await see('Your price: 50. Edit')
  })
})

test('a tournament’s matches stay listed while the player trades on its winner', async () => {
  await openAppSignedIn(await newPlayer({ cash: 100 }), '/markets?league_id=15')
  await see('View match')
  await tap('Tournaments')
  await tap('View market')
  await see('View match')
  // Takes whatever price is on offer. The `$` leaves out labels that go on after the price, and a
  // $10 order lowers the cash by $10 at any price.
  await tap(/ at \d+ cents$/)
  await tap('1x your unit size, $10')
  await swipe('ticket-confirm')
  await tap('Done')
  await seeCash('$90.00')
  // The matches were listed before the order, so this shows that neither the ticket nor the trade
  // has replaced them.
  await see('View match')
})
