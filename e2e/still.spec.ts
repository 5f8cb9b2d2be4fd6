import { expect, type Page, test } from '@playwright/test'
import { newGame } from './games'
import { control, newPlayer, openAs, SERVICE } from './service'

/** Notes each control that moves once it could be pressed. */
function watchControls() {
  const LONG_ENOUGH_MS = 100
  const FAR = 10
  const places = new Map<Element, { top: number; middle: number; since: number }>()
  const moved: string[] = []
  Object.assign(window, { moved })
  const look = () => {
    const now = performance.now()
    for (const control of document.querySelectorAll('a, button, [role=button], input')) {
      const { top, left, width } = control.getBoundingClientRect()
      if (width === 0) continue
      // One that grows around its middle stays under the finger.
      const middle = left + width / 2
      const before = places.get(control)
      const hasMoved =
        before && Math.max(Math.abs(before.top - top), Math.abs(before.middle - middle)) > FAR
      if (hasMoved && now - before.since > LONG_ENOUGH_MS) {
        moved.push(control.getAttribute('aria-label') ?? control.textContent ?? '')
      }
      if (!before || hasMoved) places.set(control, { top, middle, since: now })
    }
    requestAnimationFrame(look)
  }
  requestAnimationFrame(look)
}

/** Lets each answer arrive at a moment of its own: as they were asked for, or the other way round. */
async function spreadAnswers(page: Page, order: 'first' | 'last') {
  let asked = 0
  await page.route(`${SERVICE}/**`, async route => {
    const place = Math.min(asked++, 8)
    const wait = 100 * (order === 'first' ? place : 8 - place)
    await new Promise(resolve => setTimeout(resolve, wait))
    await route.continue()
  })
}

/** A player with a wallet and an order in a live game, and the pages on which much can be pressed. */
async function busyPlayer() {
  const [player, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer()])
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  const { contest_id, outcomes } = await newGame()
  const outcome = outcomes.find(({ market }) => market === 'Winner')?.order_context_hash ?? ''
  const { order_context } = await control<{ order_context: { order_ids: string[] } }>('/orders', {
    player_id: player.player_id,
    order_context_hash: outcome,
    price: 0.4,
    amount: 4,
  })
  await control(`/games/${contest_id}`, { status: 'live', home_score: 3 })
  const [, , marketId] = outcome.split(':')
  const addresses = [
    `/portfolio/order/${order_context.order_ids[0]}`,
    `/markets/market/${marketId}?contest_id=${contest_id}`,
    `/player/${other.player_id}`,
    `/h2h/${other.player_id}`,
    '/wallet',
  ]
  return { player, addresses }
}

for (const order of ['first', 'last'] as const) {
  test(`nothing moves under a finger when what was asked ${order} is answered first`, async ({
    page,
  }) => {
    test.slow()
    await page.setViewportSize({ width: 1100, height: 1600 })
    const { player, addresses } = await busyPlayer()
    await openAs(page, player)
    await page.addInitScript(watchControls)
    await spreadAnswers(page, order)
    for (const address of addresses) {
      await page.goto(address, { waitUntil: 'networkidle' })
      const moved = await page.evaluate(() => (window as unknown as { moved: string[] }).moved)
      expect(moved, address).toEqual([])
    }
  })
}
