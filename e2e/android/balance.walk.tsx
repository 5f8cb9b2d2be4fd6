/*
 * Checks how cash, promo funds and practice coins are shown while they load, fail to load, change
 * or are switched. Players start with known amounts, and new cash balances arrive through pushes
 * from the service. Truncated responses stand for failed loads, and have to be set before the app
 * opens because it reads the balance at the start.
 */
import type { TestPlayer } from '../controls'
import { device, goBack, type Matcher, openApp, screenText, see, tap } from './phone'
import { textOf } from './phone/views'
import { control, newPlayer } from './service'
import { storeSession } from './steps'

async function openAs(details: object): Promise<TestPlayer> {
  const player = await newPlayer(details)
  // The session is stored before the app opens, so that it starts signed in.
  storeSession(player)
  await openApp('/markets')
  return player
}

/** Pushes a balance of $75.25 until the app shows it. A push before the socket is connected would be lost. */
async function pushCash({ player_id }: TestPlayer, shown: Matcher) {
  const frame = { type: 'V2_BALANCE_UPDATE', data: { cash: 75.25 } }
  // Repeating the push does no harm, because the frame carries the whole balance and not a
  // difference.
  const pushTimer = setInterval(() => void control('/push', { player_id, frame }), 500)
  // The timer is also stopped when the text never appears. Otherwise it would go on pushing during
  // later tests.
  await see(shown).finally(() => clearInterval(pushTimer))
}

test('promo funds show their cents, and stay the same when the cash balance changes', async () => {
  const player = await openAs({ cash: 80, promo: 12.5 })
  await tap(/^Cash, \$80\.00/)
  await see(/12\.50/)
  await pushCash(player, /75\.25/)
  expect(screenText()).toContain('12.50')
})

test('a balance that can’t be loaded shows as unknown, not as zero, until a push delivers it', async () => {
  device.truncatedResponses = /player\/balance\/me/
  const player = await openAs({ cash: 80 })
  const pill = await see(/balance isn’t known yet/)
  expect(textOf(pill.view)).toBe('—')
  await pushCash(player, /^Cash, \$75\.25/)
  // Lifted only now, so the $75.25 can't have come from a normal load.
  device.truncatedResponses = undefined
})

test('a player can retry loading the balance where the balances are listed', async () => {
  device.truncatedResponses = /player\/balance\/me/
  await openAs({ cash: 80 })
  await tap(/balance isn’t known yet/)
  device.truncatedResponses = undefined
  await tap('Try again')
  await see('$80.00')
})

test('every tab says that the player uses Zelto Coins, until they switch back to cash', async () => {
  await openAs({ practice: 1000 })
  await tap(/^Cash, /)
  await tap('balance-zelto')
  await goBack()
  await see(/^Zelto Coins, Z1,000\.00 available/)
  // The round ends on Markets, where the test then opens the balances from the banner.
  for (const name of ['Contests', 'Portfolio', 'Markets']) {
    await tap(name)
    await see('practice-mode')
  }
  await tap('practice-mode')
  await tap('Change balance')
  await tap('balance-cash')
  await goBack()
  await see(/^Cash, /)
  expect(screenText()).not.toContain('Zelto')

  // The sheet was opened from the banner. It must not reopen when the banner comes back.
  await tap(/^Cash, /)
  await tap('balance-zelto')
  await goBack()
  await see('practice-mode')
  expect(screenText()).not.toContain('Your balance')
})
