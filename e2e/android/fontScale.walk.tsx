/*
 * Checks that prices, amounts and the buttons beside them stay readable on small screens and with
 * large fonts. Each test sets the screen and font scale before it opens the app, and then measures
 * the texts at several stops. Two measures are used: texts that overflow or are cut off, and
 * controls that aren't fully visible. Bids placed through the service give the boards known prices
 * to look for.
 */
import {
  device,
  followLink,
  isFullyVisible,
  openApp,
  overflowingTexts,
  see,
  tap,
  truncatedTexts,
  type,
} from './phone'
import { bid, control, gameOnBoard } from './service'
import { fillInCard, openAppSignedIn, playerWithWallet, signInAs } from './steps'
import { resetBeforeEach } from './tradingHelpers'

/** Matches prices, amounts and lines. */
const AMOUNTS = /\d¢|[$Z] ?\d|\d\.\d/

resetBeforeEach()

test('prices are not truncated on a small phone with a large font', async () => {
  device.screen = { width: 360, height: 640 }
  device.fontScale = 1.3
  await openApp('/markets')
  await tap('Pro Football')
  await see('View game')
  expect(overflowingTexts()).toEqual([])
  // Only texts with a digit matter here; a long name may be cut off.
  expect(truncatedTexts().filter(text => /\d/.test(text))).toEqual([])
  // The button that leads visitors to signing up must be readable, too.
  await tap(/ at \d+ cents$/)
  await see('slip-get-started')
  expect(isFullyVisible('slip-get-started')).toBe(true)
})

test('every price and amount can be read with a font twice as large', async () => {
  device.fontScale = 2
  // A tall screen shows more of a page at once.
  device.screen = { width: 360, height: 1500 }
  await signInAs({ username: 'testplayer', password: 'Kickoff-26' }, '/portfolio')
  // Overflow counts for every text, truncation only for prices, amounts and lines. The result
  // holds the texts themselves, so a failure shows which ones can't be read.
  const unreadableTexts = () => [
    ...overflowingTexts(),
    ...truncatedTexts().filter(text => AMOUNTS.test(text)),
  ]
  await see('At stake')
  expect(unreadableTexts()).toEqual([])
  const { game, away, board } = await gameOnBoard()
  // A bid of 0.6 on home leaves 1 − 0.6 = 0.4 for the other side, hence the 40 cents awaited
  // below.
  await bid(game, 'Winner', 'home', 0.6)
  await followLink(`quorvex:/${board}`)
  await see(`${away} to win at 40 cents`)
  expect(unreadableTexts()).toEqual([])
  await tap(`${away} to win at 40 cents`)
  await see('Swipe to place market order')
  await tap(/^Amount/)
  await tap('5')
  expect(unreadableTexts()).toEqual([])
})

test.each([
  { screen: { width: 360, height: 640 }, fontScale: 1.3 },
  { screen: { width: 320, height: 640 }, fontScale: 1 },
])(
  'an amount and the button that pays it are fully visible together on a screen of $screen.width dp',
  async phone => {
    Object.assign(device, phone)
    // Returns the controls that aren't fully visible, so an empty list means that all of them can
    // be seen at the same time.
    const hiddenControls = (...wanted: (string | RegExp)[]) =>
      wanted.filter(each => !isFullyVisible(each))
    const { game, away, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.6)
    await openAppSignedIn(await playerWithWallet(2_000, { instant_limit: 250 }), board)
    await tap(`${away} to win at 40 cents`)
    await tap('Amount 0 dollars')
    // The keys spell 1250.5, a long amount that takes up more room than a round one.
    for (const key of ['1', '2', '5', '0', 'Decimal point', '5']) await tap(key)
    expect(hiddenControls('Amount 1250.5 dollars', 'ticket-confirm')).toEqual([])
    await tap(/^Order type/)
    await tap(/^Limit/)
    await tap('Your price: 40. Edit')
    // Removes the last digit, so 40 becomes 4 and the button must show the new price.
    await tap('Delete')
    expect(hiddenControls('Your price: 4. Edit', /^\$1,250.50 at 4¢/, 'ticket-confirm')).toEqual([])
    await tap('Done')
    expect(hiddenControls('Amount 1250.5 dollars', 'ticket-confirm')).toEqual([])

    await followLink('quorvex://wallet?view=deposit')
    await type('Amount', '1250')
    await fillInCard()
    // The player's instant limit is 250, so 1250 − 250 = 1000 of the deposit is held.
    expect(hiddenControls('Amount', 'Deposit $1250.00 · $1000.00 held')).toEqual([])

    const squares = { engagement_type: 'squares', square_price: 5 }
    const { engagement_key } = await control<{ engagement_key: string }>('/contests', squares)
    await followLink(`quorvex://contests/${encodeURIComponent(engagement_key)}`)
    // One square at a price of 5 makes the total $5.00.
    await tap('square-3-4')
    expect(hiddenControls('$5.00', 'squares-review')).toEqual([])
  },
)
