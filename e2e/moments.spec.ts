/*
 * Checks what an open page does when a moment passes: the start of a game, its end, the expiry of
 * an order and the close of entries. Time is not waited for but moved forward, in the service and
 * in the browser together, so that both agree on what is over. Each test first expects the state
 * before that moment, then lets it pass and expects the page to follow.
 */
import { expect, type Page } from '@playwright/test'
import type { Game } from './games'
import { test } from './ownService'
import { button, confirmOrder } from './roles'
import { openAs } from './service'

const MINUTE = 60_000

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
  viewport: { width: 1440, height: 900 },
})

// Installed before a page is opened, so that the page's own timers run on the clock that `pass`
// moves.
test.beforeEach(({ page }) => page.clock.install())

type Service = { control: (path: string, body: object) => Promise<unknown> }

/** Lets the time pass for everybody. */
async function pass(page: Page, service: Service, minutes: number) {
  // The service goes first: a timer that fires in the page may ask it at once, and has to get an
  // answer from the later time.
  await service.control('/clock', { advance_ms: minutes * MINUTE })
  await page.clock.fastForward(minutes * MINUTE)
}

for (const isEarly of [false, true]) {
  const when = isEarly ? 'an early start' : 'it'
  test(`an order that was to end with the start isn’t sent after ${when}, nor any once the game is over`, async ({
    page,
    service,
  }) => {
    const [player, other] = [
      await service.newPlayer({ cash: 100 }),
      await service.newPlayer({ cash: 100 }),
    ]
    const game = await service.control<Game>('/games', { away: 'Visitors', starts_in_minutes: 30 })
    // The other player bids 60 cents on the home side, which leaves the visitors at 40 for the
    // order below.
    const home = game.outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
    await service.control('/orders', {
      player_id: other.player_id,
      order_context_hash: home?.order_context_hash,
      price: 0.6,
      amount: 50,
    })
    // There the keypad covers how long the order waits.
    await page.setViewportSize({ width: 390, height: 844 })
    await openAs(page, player, `/markets/${game.contest_id}?contest_type=team`)
    await button(page, /^Visitors to win/)
      .first()
      .click()
    await button(page, 'Raise the amount by $5').click()
    const confirm = page.getByTestId('ticket-confirm')
    // Matches the button before and after the start, as its name changes from "Expires at contest
    // start" to "The contest has started." while the same locator stays in use.
    const expiry = button(page, /(expires|started).*Change$/i)
    await expect(expiry).toHaveAccessibleName(/^Expires at contest start/)
    await expect(confirm).toBeEnabled()
    await button(page, 'Amount 5 dollars').click()

    // An early start changes only the status, and the clocks stay where they are. Otherwise 31
    // minutes pass for a game that starts in 30.
    if (isEarly) await service.control(`/games/${game.contest_id}`, { status: 'live' })
    else await pass(page, service, 31)
    await expect(confirm).toBeDisabled()
    await expect(page.getByText('Choose how long your order waits.', { exact: true })).toBeVisible()
    await button(page, 'Close the keypad').click()
    await expect(expiry).toHaveAccessibleName(/^The contest has started\./)
    await expiry.click()
    // A duration of its own no longer depends on the start, so the order can be sent again
    // although the game is running.
    await button(page, '1H').click()
    await page.keyboard.press('Escape')
    await expect(expiry).toHaveAccessibleName(/^Expires/)
    await expect(confirm).toBeEnabled()

    // Now the duration chosen above is still valid, so it is the end of the game that disables the
    // button.
    await service.control(`/games/${game.contest_id}`, { status: 'final' })
    await expect(page.getByText('This contest is closed — no new orders.').first()).toBeVisible()
    await expect(confirm).toBeDisabled()
  })
}

test('the receipt of an order tells that its time has run out', async ({ page, service }) => {
  const player = await service.newPlayer({ cash: 100 })
  const game = await service.control<Game>('/games', { away: 'Visitors', starts_in_minutes: 10 })
  await openAs(page, player, `/markets/${game.contest_id}?contest_type=team`)
  // Nobody else has placed an order in this game, so this one stays unfilled until it expires.
  await button(page, 'Visitors to win, set your price').click()
  await button(page, 'Raise the amount by $5').click()
  await confirmOrder(page)
  await expect(page.getByText(/^Unfilled — working at/)).toBeVisible()
  // One minute more than the 10 until the start.
  await pass(page, service, 11)
  await expect(page.getByText('Unfilled — your order expired')).toBeVisible()
  await expect(page.getByText(/is back in your balance/)).toBeVisible()
})

test('nobody is asked to join when entries have closed', async ({ page, service }) => {
  const [player, other] = [await service.newPlayer(), await service.newPlayer()]
  // No start is given, so the test relies on the service closing entries within the 61 minutes
  // that pass below.
  const { engagement_key } = await service.control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    players: [other.player_id],
    buy_in: 0,
  })
  await openAs(page, player, `/contests/${encodeURIComponent(engagement_key)}`)
  // Seen first, so that its absence later is due to the time that passed and not to a page still
  // loading.
  await expect(page.getByTestId('join-contest')).toBeVisible()
  await expect(page.getByText('Entries close in')).toBeVisible()
  await pass(page, service, 61)
  await expect(page.getByTestId('join-contest')).toBeHidden()
  await expect(page.getByText('Entries close in')).toBeHidden()
  await expect(page.getByText('In Progress')).toBeVisible()
})
