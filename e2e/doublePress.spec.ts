import { expect, type Locator, type Page, test } from '@playwright/test'
import { fillInDeposit } from './deposits'
import { bid, gameOnBoard, newGame } from './games'
import { holdReads, holdWrite } from './heldRequests'
import { button } from './locators'
import { waitToRead } from './readingTime'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const DEVICE = { location: { permission: 'granted', latitude: 39.74, longitude: -104.99 } }

test.use({ contextOptions: { reducedMotion: 'no-preference' } })

test.beforeEach(async ({ page }) => {
  await page.clock.install()
  const device = JSON.stringify(DEVICE)
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

/**
 * Returns a position near the control's top. On a card, this is where the page that it opens has a control of
 * its own.
 */
async function positionOf(control: Locator) {
  await waitToRead(control)
  const { x, y, width, height } = (await control.boundingBox()) ?? {
    x: 0,
    y: 0,
    width: 0,
    height: 0,
  }
  return [x + width / 2, y + Math.min(height / 2, 20)] as const
}

/**
 * Presses twice at the position of a control, even if the first press has moved another control there. The
 * page's clock only runs for `gap` milliseconds in between, however busy the machine is.
 */
async function pressTwice(page: Page, control: Locator, gap: number) {
  const position = await positionOf(control)
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
  await page.mouse.click(...position)
  await page.waitForTimeout(gap)
  await page.clock.runFor(gap)
  await page.mouse.click(...position)
  await page.clock.resume()
}

type Case = {
  /** Opens the page with the control, and returns the control. */
  openPage: (page: Page, player: TestPlayer) => Promise<Locator>
  /** What a single press leads to. Two quick presses must lead there too. */
  leadsTo: (page: Page) => Locator
}

const CASES: Record<string, Case> = {
  'a contest’s card doesn’t pay its entry': {
    openPage: async (page, player) => {
      // The player organises this contest, so that it is in their own list. In the list of all contests,
      // those of other tests could push it out of view.
      const { player_id } = player
      const title = 'Hasty'
      await control('/contests', { engagement_type: 'competition', player_id, title, buy_in: 25 })
      await openAs(page, player, '/contests')
      const card = page.getByRole('link', { name: new RegExp(title) })
      // Open the contest once before the test, so that its button is enabled at once the next time.
      await card.click()
      await expect(page.getByTestId('join-contest')).toBeEnabled()
      await page.goBack()
      return card
    },
    leadsTo: page => page.getByTestId('join-contest'),
  },
  '“Deposit” doesn’t cancel the deposit': {
    openPage: fillInDeposit,
    leadsTo: page => button(page, 'Cancel this deposit'),
  },
}

for (const [description, { openPage, leadsTo }] of Object.entries(CASES)) {
  test(`a double press on ${description}`, async ({ page }) => {
    const player = await newPlayer({ cash: 100 })
    await pressTwice(page, await openPage(page, player), 100)
    await expect(leadsTo(page)).toBeVisible()
    // If the second press had paid, the service would know by the time the page has reloaded.
    await page.reload()
    await expect(page.getByText('$100.00').first()).toBeVisible()
    const { engagements = [] } = await sendAs(player, 'GET', '/competitions/v2/engagements/me')
    expect(engagements.filter((each: { my_entry?: object }) => each.my_entry)).toEqual([])
  })
}

test('a double press on the button that opens a sheet doesn’t close the sheet', async ({
  page,
}) => {
  await openAs(page, await newPlayer())
  await pressTwice(page, button(page, 'You'), 100)
  await expect(page.getByRole('dialog', { name: 'You' })).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog', { name: 'You' })).toBeHidden()
})

test('a keypad accepts every press, however quick', async ({ page }) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 500 }), board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  await pressTwice(page, button(page, '2'), 20)
  await page.mouse.click(...(await positionOf(button(page, '5'))))
  await expect(button(page, 'Amount 225 dollars')).toBeVisible()
})

test('holding down Enter on a button pays only once', async ({ page }) => {
  const contest = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'flash',
    outcomes: ['They go', 'They punt'],
  })
  const sent: (string | null)[] = []
  page.on('request', request => {
    if (request.url().endsWith('/flash/stake')) sent.push(request.postData())
  })
  const player = await newPlayer({ practice: 100 })
  await openAs(page, player, `/contests/${encodeURIComponent(contest.engagement_key)}`)
  for (const outcome of [/^They go/, /^They punt/]) {
    await expect(button(page, outcome)).toBeEnabled()
    await button(page, outcome).focus()
    for (let count = 0; count < 9; count += 1) await page.keyboard.down('Enter')
    await page.keyboard.up('Enter')
  }
  await expect(page.getByText('Staked Z10.00')).toBeVisible()
  expect(sent).toHaveLength(2)
})

test('a press on a challenge that has just been cancelled doesn’t decline another one', async ({
  page,
}) => {
  const ben = await newPlayer({ cash: 100 })
  const { outcomes } = await newGame()
  const challenge = async (price: number) => {
    const rival = await newPlayer({ cash: 100 })
    const { order_context } = await control<{ order_context: { order_ids: [string] } }>('/orders', {
      player_id: rival.player_id,
      order_context_hash: outcomes[0]?.order_context_hash,
      price,
      amount: 10,
      h2h_id: ben.player_id,
    })
    const [order_id] = order_context.order_ids
    return () => sendAs(rival, 'POST', '/markets/v2/orders/order/cancel', { order_id })
  }
  const cancelFirst = await challenge(0.4)
  await challenge(0.5)
  await challenge(0.8)

  await openAs(page, ben)
  await page.getByTestId('pending-challenge-pill').click()
  await expect(page.getByText('See all 3')).toBeVisible()
  const position = await positionOf(button(page, 'Reject').first())
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
  await cancelFirst()
  while (await page.getByText('See all 3').isVisible()) await page.clock.runFor(20)
  await page.mouse.click(...position)
  await page.clock.runFor(500)
  await page.clock.resume()
  // The second challenge is now the first in the list. It must not have been declined.
  await button(page, 'Accept').first().click()
  await expect(button(page, 'Confirm · 10.00')).toBeVisible()
})

test('a press while a pick’em scrolls on to the next game doesn’t make a pick', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  const games = await Promise.all(Array.from({ length: 6 }, () => newGame()))
  const contest = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    players: [player.player_id],
    contest_ids: games.map(({ contest_id }) => contest_id),
  })
  await openAs(page, player, `/contests/${encodeURIComponent(contest.engagement_key)}`)
  const cells = page.getByTestId(/^pick-/)
  const made = page.getByTestId('entries-made')
  // After this pick, the page scrolls after each one, and the next game takes the position of the last.
  await cells.nth(2).click()
  await expect(made).toHaveText('1')
  const pickRequest = await holdWrite(page, '/engagements/competition/pick')
  const [x, y] = await positionOf(cells.nth(4))
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
  await page.mouse.click(x, y)
  await pickRequest.waitUntilSent()
  // Long enough that the app doesn't take the next press for the second of two quick ones.
  await page.clock.runFor(500)
  pickRequest.release()
  const nextGame = cells.nth(6)
  const topOf = async () => (await nextGame.boundingBox())?.y ?? 0
  const before = await topOf()
  while ((await topOf()) === before) await page.clock.runFor(20)
  const { x: left = 0, y: top = 0 } = (await nextGame.boundingBox()) ?? {}
  await page.mouse.click(left + 20, top + 20)
  await page.clock.runFor(500)
  await page.clock.resume()
  await expect(made).toHaveText('2')
  await cells.nth(6).click()
  await expect(made).toHaveText('3')
})

test('a press on a flash market whose outcomes have just moved stakes nothing, and the next one stakes once', async ({
  page,
}) => {
  const contest = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'flash',
    outcomes: ['They go', 'They punt'],
  })
  const stakes: unknown[] = []
  page.on('request', request => {
    if (request.url().endsWith('/flash/stake')) stakes.push(request.postDataJSON())
  })
  const quote = await holdReads(page, '/flash/quote')
  const player = await newPlayer({ practice: 100 })
  await openAs(page, player, `/contests/${encodeURIComponent(contest.engagement_key)}`)
  const outcome = button(page, /^They punt/)
  const [x] = await positionOf(outcome)
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
  // The quote adds a line above the outcomes, which moves the first one to the upper edge of the second.
  const top = async () => (await outcome.boundingBox())?.y ?? 0
  const before = await top()
  await quote.release()
  while ((await top()) === before) await page.clock.runFor(20)
  await page.clock.runFor(20)
  await page.mouse.click(x, before + 5)
  await page.clock.runFor(500)
  await page.clock.resume()
  await outcome.click()
  await expect(page.getByText('Staked Z5.00')).toBeVisible()
  expect(stakes).toHaveLength(1)
})
