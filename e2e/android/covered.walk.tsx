/*
 * Checks what happens to the page underneath when another one opens over it. Pushes and links open
 * a page from outside the current flow, and going back must return to the earlier page with its
 * input intact.
 */
import { drawnWords, followLink, goBack, openApp, see, tap, tapPush, type } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

const GUIDE = 'How Quorvex works'

test('a half-typed card waits beneath the page that a push opened', async () => {
  const player = await newPlayer({ cash: 100 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['crypto'] })
  await openAppAs(player, '/wallet')
  await tap('Add')
  await tap(/^Credit \/ Debit Card/)
  await type('Card number', '4111-1111')
  await tapPush('/account/guide')
  await see(GUIDE)
  await goBack()
  const { view } = await see('Card number')
  // Compares only the first digits, so the test doesn't depend on how the field formats the
  // number.
  expect(view.props.value).toContain('4111')
  await goBack()
  await see('Available to trade')
})

test.each([
  ['push', () => tapPush('/account/guide')],
  ['link', () => followLink('quorvex://account/guide')],
])('a tapped %s opens its page above an open sheet', async (_what, open) => {
  await openApp('/markets')
  await tap('Send feedback')
  await see('What happened?')
  await open()
  await see(GUIDE)
})

test('the board stays drawn while a game slides in over it', async () => {
  await openApp('/markets')
  await tap('Pro Football')
  await tap('View game')
  await see('Winner')
  // Looks at what is drawn, not just at what can be found: the button belongs to the board under
  // the game's page.
  expect(drawnWords()).toContain('View game')
})
