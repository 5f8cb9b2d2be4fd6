import { expect, type Page, test } from '@playwright/test'
import { newGame, place } from './games'
import { holdWrite } from './heldRequests'
import { button } from './locators'
import { ANNOUNCEMENT_MS, READING_TIME_MS, waitToRead } from './readingTime'
import { control, newPlayer, openAs } from './service'

// Real money is allowed at this location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
  viewport: { width: 390, height: 844 },
})

/** No page has this many controls. */
const MAX_STOPS = 200

/**
 * Presses Tab until a control with this label has the focus. Every control on the way must be visible while
 * it has the focus. Returns the number of presses.
 */
async function tabTo(page: Page, wanted: RegExp, key: 'Tab' | 'Shift+Tab' = 'Tab') {
  for (let stop = 1; stop <= MAX_STOPS; stop += 1) {
    await page.keyboard.press(key)
    const { words, cover } = await page.evaluate(inspectFocus)
    // A toast, or a page that is still scrolling, covers the control only for a moment.
    const readCover = async () => (await page.evaluate(inspectFocus)).cover
    if (cover) await expect.poll(readCover, { message: `“${words}” is covered` }).toBe('')
    if (wanted.test(words)) return stop
  }
  throw new Error(`No key leads to ${wanted}`)
}

/** Waits until the open sheet has stopped moving. */
const waitForSheet = (page: Page) => waitToRead(button(page.getByRole('dialog'), 'Close'))

/**
 * Returns the label of the focused control, and the HTML of anything that covers it. Waits for the next frame
 * first, because the page scrolls to the control.
 */
async function inspectFocus() {
  await new Promise(requestAnimationFrame)
  const focused = document.activeElement
  const parent = focused?.parentElement
  if (!parent || focused === document.body) return { words: '', cover: '' }
  const { left, width, top, height, bottom } = focused.getBoundingClientRect()
  const covers = [top + height / 2, bottom - 1]
    .map(y => document.elementFromPoint(left + width / 2, y))
    // The link of a card lies beneath the card's texts, which don't count as a cover.
    .filter(seen => !parent.contains(seen) && !seen?.contains(focused))
  const cover = covers.map(seen => seen?.outerHTML.slice(0, 300) ?? 'the end of the window').join()
  return { words: focused.getAttribute('aria-label') ?? focused.textContent ?? '', cover }
}

test('the keyboard alone leads from the board into a contest, and every focused control is visible', async ({
  page,
}) => {
  // The test stops at hundreds of controls, and checks each of them.
  test.slow()
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  // The list of contests starts with those that close next: other tests' contests come after this one.
  const game = await newGame({ starts_in_minutes: 15 })
  const title = `Keys ${crypto.randomUUID().slice(0, 8)}`
  await control('/contests', {
    engagement_type: 'competition',
    player_id: rival.player_id,
    contest_ids: [game.contest_id],
    title,
    buy_in: 10,
  })
  // This challenge shows a bar above the end of each page, which must not cover a focused control.
  const [outcome] = game.outcomes
  await place(rival, outcome?.order_context_hash ?? '', {
    price: 0.4,
    amount: 5,
    h2h_id: player.player_id,
  })
  const joinRequest = await holdWrite(page, '/competitions/v2/engagements/join')
  await openAs(page, player)

  await tabTo(page, /^Pro Basketball/)
  await page.keyboard.press('Enter')
  await tabTo(page, /^\w+day, /)
  const day = page.locator(':focus')
  const before = await day.getAttribute('aria-label')
  await page.keyboard.press('ArrowRight')
  await expect(day).not.toHaveAccessibleName(before ?? '')
  await expect(day).toHaveAttribute('aria-selected', 'true')

  await tabTo(page, /^Contests$/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  await tabTo(page, /^Browse contests$/)
  await page.keyboard.press('Enter')
  await expect(page.getByLabel('Invite code')).toBeVisible()
  expect(await tabTo(page, /^Invite code$/)).toBe(1)
  await tabTo(page, new RegExp(title))
  await page.keyboard.press('Enter')

  const join = page.getByTestId('join-contest')
  await expect(join).toBeEnabled()
  await tabTo(page, /^Join/)
  await page.keyboard.press('Enter')
  await joinRequest.waitUntilSent()
  await page.keyboard.press('Enter')
  await expect(join).toBeFocused()
  joinRequest.release()
  await expect(page.getByText("You're in.")).toBeVisible()
  await (await joinRequest.expectAnswered()).toHaveLength(1)

  await tabTo(page, /^Portfolio$/)
  await page.keyboard.press('Enter')
  await tabTo(page, /^History$/)
})

test('the open list of challenges never covers the focused control, and an accepted challenge passes the focus on', async ({
  page,
}) => {
  // The test stops at every control of the board.
  test.slow()
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { outcomes } = await newGame()
  for (const { order_context_hash } of outcomes.slice(0, 2)) {
    await place(rival, order_context_hash, { price: 0.4, amount: 5, h2h_id: player.player_id })
  }
  const acceptRequest = await holdWrite(page, '/h2h/accept')
  await openAs(page, player)
  const pill = page.getByTestId('pending-challenge-pill')
  await expect(pill).toBeVisible()

  await tabTo(page, /Respond\.$/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Accept')).toHaveCount(2)
  await tabTo(page, /^Pro Basketball/, 'Shift+Tab')
  await page.keyboard.press('Escape')
  await expect(pill).toBeVisible()

  await tabTo(page, /Respond\.$/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  expect(await tabTo(page, /^Accept$/)).toBe(3)
  // The app ignores the second press: it comes too soon to be meant for the button's new label.
  for (let press = 0; press < 2; press += 1) await page.keyboard.press('Enter')
  await page.waitForTimeout(ANNOUNCEMENT_MS)
  await expect(button(page, /^Confirm/)).toBeFocused()
  await expect(button(page, /^Confirm/)).toBeEnabled()
  await page.keyboard.press('Enter')
  await acceptRequest.waitUntilSent()
  acceptRequest.release()
  await expect(button(page, 'Accept')).toHaveCount(1)
  await expect(button(page, 'Dismiss').first()).toBeFocused()
  expect(await tabTo(page, /^Accept$/)).toBe(2)
})

test('in each step of a new contest, Tab begins at its first field', async ({ page }) => {
  await openAs(page, await newPlayer(), '/contests/create')
  await tabTo(page, /^Pick'em/)
  await page.keyboard.press('ArrowUp')
  await expect(page.getByRole('radio', { name: /^Auction Squares/ })).toBeFocused()
  await expect(page.getByText('Step 1 of 4')).toBeVisible()
  await page.keyboard.press('Space')
  await expect(page.getByText('Step 2 of 4')).toBeVisible()
  expect(await tabTo(page, /^Pro Football/)).toBe(1)
  await expect(page.getByTestId(/^create-event-/).first()).toBeVisible()
  await tabTo(page, / @ /)
  await page.keyboard.press('Enter')
  await tabTo(page, /^Continue$/)
  await page.keyboard.press('Enter')
  await expect(page.getByText('Step 3 of 4')).toBeVisible()
  expect(await tabTo(page, /^Name$/)).toBe(1)
})

test('the keyboard can select notifications and scroll rules, and the focus stays near a cancelled order', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  for (const title of ['First', 'Second', 'Third']) {
    await control('/notifications', { player_id: player.player_id, title, category: 'marketing' })
  }
  await openAs(page, player, '/notifications')
  await tabTo(page, /^Third/)
  await page.keyboard.press('Space')
  await tabTo(page, /^Second/)
  await page.keyboard.press('Space')
  await tabTo(page, /^Archive 2$/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  await expect(button(page, /^(Second|Third)/)).toHaveCount(0)
  await expect(button(page, /^First/)).toBeVisible()

  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'squares',
    square_price: 5,
  })
  await page.goto(`/contests/${encodeURIComponent(engagement_key)}`)
  await tabTo(page, /^Rules$/)
  await page.keyboard.press('Enter')
  const end = page.getByText(/^At the end of each period/)
  await waitForSheet(page)
  await expect(end).not.toBeInViewport()
  await tabTo(page, /^Getting a square/i)
  // A busy browser may ignore the first press of End.
  await expect(async () => {
    await page.keyboard.press('End')
    await expect(end).toBeInViewport({ timeout: 2_000 })
  }).toPass()

  const [outcome] = (await newGame()).outcomes
  await place(player, outcome?.order_context_hash ?? '', { price: 0.2, amount: 5 })
  await page.goto('/portfolio')
  await tabTo(page, /^Cancel working orders$/)
  const cancelRequest = await holdWrite(page, '/orders/bulk/cancel')
  await page.keyboard.press('Enter')
  await waitForSheet(page)
  await tabTo(page, /^Cancel order$/)
  await page.keyboard.press('Enter')
  await cancelRequest.waitUntilSent()
  await expect(button(page, 'Cancel working orders')).toBeFocused()
  cancelRequest.release()
  await expect(button(page, 'Cancel working orders')).toHaveCount(0)
  await expect(button(page, 'History')).toBeFocused()
})

test('a quick second Enter doesn’t submit the next field, and each Escape goes back one step', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 50 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAs(page, player, '/wallet')
  await tabTo(page, /^Withdraw$/)
  await page.keyboard.press('Enter')
  await waitForSheet(page)
  await tabTo(page, /^Amount$/)
  await page.keyboard.type('20')
  await tabTo(page, /^Withdraw \$20/)
  for (const key of ['Enter', 'Enter', ...'24', 'Enter', ...'68']) await page.keyboard.press(key)
  await expect(page.getByRole('textbox', { name: 'PIN' })).toHaveValue('2468')

  await page.keyboard.press('Escape')
  await expect(page.getByLabel('Amount')).toHaveValue('20')
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('a quick second Enter doesn’t reopen the sheet that the first one has closed', async ({
  page,
}) => {
  await openAs(page, await newPlayer())
  await tabTo(page, /^You/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  await waitForSheet(page)
  await tabTo(page, /^Trading history/)
  await page.keyboard.press('Enter')
  // By now the closed sheet has returned the focus to the button that opened it.
  await page.waitForTimeout(READING_TIME_MS)
  await page.keyboard.press('Enter')
  await page.waitForTimeout(READING_TIME_MS)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(page).toHaveTitle(/^Trading history/)
})
