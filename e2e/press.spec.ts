/*
 * Presses controls twice in quick succession, as a hasty player would, and checks that the second
 * press does nothing on what the first has brought to the same place. `placeOf` fixes a point
 * once, and raw mouse clicks then hit it whatever stands there by that time. `ROADS` pairs a way
 * to a control with what should show after it, and a loop makes tests of these for two widths. The
 * later tests cover sheets, lists that move up and slow answers, and finally keys, where quick
 * presses must count.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { bid, chooseTomorrow, gameOnBoard, newGame } from './games'
import { read } from './patience'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const DEVICE = { location: { permission: 'granted', latitude: 39.74, longitude: -104.99 } }

test.beforeEach(async ({ page }) => {
  const device = JSON.stringify(DEVICE)
  // An init script runs before the page's own scripts on every navigation, so the device is in
  // place after a reload too.
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

/** Near its top: there a card has what its page shows in the same place. */
async function placeOf(control: Locator) {
  // Brings the control into view and to rest first, so the box measured below is where the mouse
  // will really land.
  await read(control)
  const { x, y, width, height } = (await control.boundingBox()) ?? {
    x: 0,
    y: 0,
    width: 0,
    height: 0,
  }
  // The middle of a control up to 40 px high, and 20 px below the top of a taller one: a card of
  // 120 px is pressed at 20, not 60.
  return [x + width / 2, y + Math.min(height / 2, 20)] as const
}

/** A hasty player's two presses, the second wherever the first has led. */
async function pressTwice(page: Page, control: Locator, gap: number) {
  const place = await placeOf(control)
  // `page.mouse` goes past `Locator.click`, and so past the wait that `readBeforePressing` can add
  // to it. The gap below is then the only pause.
  await page.mouse.click(...place)
  await page.waitForTimeout(gap)
  await page.mouse.click(...place)
}

type Road = {
  /** Leads the page to the control. */
  to: (page: Page, player: TestPlayer) => Promise<Locator>
  /** Where one press leads, and two as well. */
  leadsTo: (page: Page) => Locator
}

/**
 * `to` stops just before the press under test and hands back its control. `leadsTo` names what a
 * counted second press would use up or act on.
 */
const ROADS: Record<string, Road> = {
  'a contest’s card pays no entry': {
    to: async (page, player) => {
      const title = `Hasty ${crypto.randomUUID().slice(0, 8)}`
      // Somebody else opens the contest, so the player under test has not entered it.
      const { player_id } = await newPlayer()
      await control('/contests', { engagement_type: 'competition', player_id, title, buy_in: 25 })
      await openAs(page, player, '/contests')
      await button(page, 'Browse contests').click()
      const card = page.getByRole('link', { name: new RegExp(title) })
      // The player has looked at it before: all that it takes to join is known.
      await card.click()
      // Waits until the contest can be joined. Going back sooner could leave the data unloaded,
      // and the second press would then meet a button that isn't ready to take it.
      await expect(page.getByTestId('join-contest')).toBeEnabled()
      await page.goBack()
      return card
    },
    leadsTo: page => page.getByTestId('join-contest'),
  },
  'the wizard’s “Continue” opens no contest without its review': {
    to: async (page, player) => {
      await openAs(page, player, '/contests/create')
      await page.getByRole('radio', { name: /^Pick'em/ }).click()
      await chooseTomorrow(page)
      await page
        .getByTestId(/^picker-game-/)
        .filter({ hasText: /\d markets/ })
        .first()
        .click()
      await button(page, 'Add all').first().click()
      await page.getByTestId('wizard-next').click()
      await page.getByTestId('create-title').fill('Hasty')
      await page.getByTestId('create-description').fill('For friends')
      // The same button leads on from step to step. From here its next press brings the review,
      // where `submit-create` is.
      return page.getByTestId('wizard-next')
    },
    leadsTo: page => page.getByTestId('submit-create'),
  },
  'a deposit isn’t called off': {
    to: async (page, player) => {
      await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['card'] })
      await openAs(page, player, '/wallet')
      await button(page, 'Deposit').click()
      const sheet = page.getByRole('dialog')
      await button(sheet, /^Pay with/).click()
      await button(sheet, /PayPal/).click()
      await sheet.getByRole('checkbox').click()
      return button(sheet, 'Deposit $25.00')
    },
    leadsTo: page => button(page, 'Cancel this deposit'),
  },
}

for (const [promise, { to, leadsTo }] of Object.entries(ROADS)) {
  for (const width of [390, 1440]) {
    test(`pressed twice, ${promise}, ${width} px wide`, async ({ page }) => {
      await page.setViewportSize({ width, height: 844 })
      // A phone's width is tried with three gaps, the wide one with a single gap.
      for (const gap of width < 768 ? [20, 100, 250] : [100]) {
        // A new player for each gap, so that the balance starts at $100.00 again and no earlier
        // round can hide a payment.
        const player = await newPlayer({ cash: 100 })
        await pressTwice(page, await to(page, player), gap)
        await expect(leadsTo(page), `${gap} ms apart`).toBeVisible()
        // Had the second press counted, the service would know by the time of another read.
        await page.reload()
        await expect(page.getByText('$100.00').first()).toBeVisible()
        const { engagements } = await sendAs(player, 'GET', '/competitions/v2/engagements/me')
        // An entered or newly opened contest would be listed here even if the balance looked
        // untouched.
        expect(engagements).toEqual([])
      }
    })
  }
}

test('a sheet stays open when the press that opened it comes twice', async ({ page }) => {
  await openAs(page, await newPlayer())
  await pressTwice(page, button(page, 'You'), 100)
  await expect(page.getByRole('dialog', { name: 'You' })).toBeVisible()
  // Shows that the sheet can still be closed, and hasn't stayed open only because it ignores
  // everything.
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog', { name: 'You' })).toBeHidden()
})

test('“Remove” pressed twice takes one comment off a wall', async ({ page }) => {
  const [owner, friend] = await Promise.all([newPlayer(), newPlayer()])
  const wall = `/social/v2/social/threads/post/player:${owner.player_id}/comments`
  for (const body of ['First', 'Second']) await sendAs(friend, 'POST', wall, { body })
  await openAs(page, owner, `/player/${owner.player_id}`)
  await button(page, 'Wall, 2 messages').click()
  const comments = button(page, 'Remove from your wall')
  // Both comments must be there before the presses. Once the first goes, the second can move up
  // under the mouse.
  await expect(comments).toHaveCount(2)
  await pressTwice(page, comments.first(), 200)
  await expect(comments).toHaveCount(1)
  await page.reload()
  // Read again after the reload, so the one message left is what the service holds and not just
  // what the page showed.
  await expect(button(page, 'Wall, 1 message')).toBeVisible()
})

test('an impatient press on “Accept” takes no other challenge, which a slow answer has just brought there', async ({
  page,
}) => {
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  for (const { outcomes } of [await newGame(), await newGame()]) {
    await control('/orders', {
      player_id: rival.player_id,
      h2h_id: player.player_id,
      order_context_hash: outcomes[0]?.order_context_hash,
      price: 0.5,
      amount: 10,
    })
  }
  // With a first position the summary grows: the next challenge would come to another place.
  const { outcomes } = await newGame()
  // The two orders at 0.50 fill each other and give the player a position worth a stake of 10,
  // which leaves $90 before any challenge is accepted.
  for (const { order_context_hash, side, market } of outcomes) {
    if (market !== 'Winner') continue
    const { player_id } = side === 'home' ? player : rival
    await control('/orders', { player_id, order_context_hash, price: 0.5, amount: 10 })
  }
  // The promise runs its function at once, so `send` is already the real resolver when the route
  // below needs it.
  let send = () => {}
  const sent = new Promise<void>(resolve => {
    send = resolve
  })
  // Holds the answer back until `send()`, so that the script in the page is watching before the
  // list changes.
  await page.route('**/orders/h2h/accept', route => sent.then(() => route.continue()))
  await openAs(page, player, '/portfolio')
  const accept = button(page, 'Accept')
  await expect(accept).toHaveCount(2)
  const place = await placeOf(accept.first())
  await page.mouse.click(...place)
  await button(page, 'Accept challenge').click()
  // No test is as quick as this from outside.
  const pressed = page.evaluate(async ([x, y]) => {
    const there = () => document.elementFromPoint(x, y)?.closest('button')
    // The button that stands there now. Only a different one counts as newly arrived.
    const pressed = there()
    const init = { bubbles: true, cancelable: true, clientX: x, clientY: y, detail: 1 }
    const latest = performance.now() + 10_000
    const isAwaited = () => !there() || there() === pressed
    // Looks once per frame, and so presses in the first frame in which another button has come to
    // the place. It gives up after 10 seconds.
    while (isAwaited() && performance.now() < latest) await new Promise(requestAnimationFrame)
    // If no other button came, nothing is pressed, and the checks below still apply.
    if (isAwaited()) return
    const control = there()
    control?.dispatchEvent(new PointerEvent('pointerdown', { ...init, isPrimary: true }))
    control?.dispatchEvent(new MouseEvent('click', init))
  }, place)
  // By then the page looks at the place.
  await page.evaluate(() => undefined)
  // Only now does the accepted challenge reach the service, and its answer can move the other one
  // up.
  send()
  await pressed
  await expect(accept).toHaveCount(1)
  await page.reload()
  await expect(accept).toHaveCount(1)
  // 100 − 10 for the position − 10 for one challenge = 80. A second one accepted would leave 70.
  await expect(page.getByText('$80.00').first()).toBeVisible()
})

test('keys take every press, however quick', async ({ page }) => {
  const { game, away, board } = await gameOnBoard()
  // A bid of 60 cents on the home team is what offers the away team at 100 − 60 = 40 cents.
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 500 }), board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  // Both presses of the 2 must count, even 20 ms apart: 22, and with the 5 it is 225. Were the
  // second dropped, 25 would show.
  await pressTwice(page, button(page, '2'), 20)
  await page.mouse.click(...(await placeOf(button(page, '5'))))
  await expect(button(page, 'Amount 225 dollars')).toBeVisible()
})
