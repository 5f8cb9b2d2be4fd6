/*
 * Checks how pages stack: what opens above what, what stays underneath, and where back leads. The
 * tests open a page by push notification, link, toast or tap while a form, sheet, ticket or board
 * is open, then go back or look for what should have remained.
 */
import {
  followLink,
  goBack,
  openApp,
  renderedText,
  see,
  seeGone,
  tap,
  tapPush,
  type,
} from './phone'
import { bid, buy, control, gameOnBoard, newPlayer } from './service'
import { openAppSignedIn, signInAs } from './steps'
import { AWAY } from './tradingHelpers'

const GUIDE = 'How Quorvex works'

test('a half-filled card form is kept while the player visits the page of a push notification', async () => {
  const player = await newPlayer({ cash: 100 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['crypto'] })
  await signInAs(player, '/wallet')
  await tap('Add')
  await tap(/^Credit \/ Debit Card/)
  await type('Card number', '4111-1111')
  await tapPush('/account/guide')
  await see(GUIDE)
  await goBack()
  const { view } = await see('Card number')
  // Looks only for the first digits, so the test doesn't depend on how the field formats the
  // number.
  expect(view.props.value).toContain('4111')
  await goBack()
  await see('Add Account')
  await goBack()
  await see('Available to trade')
})

test.each([
  ['push notification', () => tapPush('/account/guide')],
  ['link', () => followLink('quorvex://account/guide')],
])('a tapped %s opens its page above an open sheet', async (_what, open) => {
  await openApp('/markets')
  await tap('Send feedback')
  await see('What happened?')
  await open()
  await see(GUIDE)
})

test('“View” on a toast opens the order in the portfolio’s tab, in place of an open ticket', async () => {
  const { game, home, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await buy(player, game, AWAY, 0.45, 4.5)
  await bid(game, 'Winner', 'away', 0.4)
  await openAppSignedIn(player, board)
  await tap(new RegExp(`^${home} to win at`))
  // This label marks the open ticket with no amount entered. Its absence further down shows that
  // the order has replaced the ticket.
  await see('Amount 0 dollars')
  // This bid comes while the ticket is open, so that the toast with “View” appears over it.
  await bid(game, 'Winner', 'home', 0.7)
  await tap('View')
  await see('Order')
  await seeGone('Amount 0 dollars')
  await goBack()
  await see('View game')
  await tap('Portfolio')
  await see('Order')
  // The tab still holds the order after a visit to another one. Tapping it again while it is
  // active leads to its first page.
  await tap('Portfolio')
  await see(/^At stake/)
})

test('the board stays rendered while a game’s page slides in over it', async () => {
  await openApp('/markets')
  await tap('Pro Football')
  await tap('View game')
  await see('Winner')
  // `renderedText` also covers pages beneath the top one, so it finds the board's button.
  expect(renderedText()).toContain('View game')
})
