/*
 * Walks from the board into a contest with the keyboard alone, while a pending challenge puts a
 * bar over the page. At each stop goTo presses a key, lets lookAtFocus examine the focused element
 * inside the page, and fails if that element is covered. The request to join is held back so that
 * a second Enter falls into the wait.
 */
import { expect, type Page, test } from '@playwright/test'
import { newGame, place } from './games'
import { hold } from './hold'
import { control, newPlayer, openAs } from './service'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
  viewport: { width: 390, height: 844 },
})

/** More than any page has. */
const MOST_STOPS = 200

/** Goes on by Tab until what has the focus says that. Whatever gets it on the way can be seen. */
async function goTo(page: Page, wanted: RegExp, key: 'Tab' | 'Shift+Tab' = 'Tab') {
  for (let stop = 0; stop < MOST_STOPS; stop += 1) {
    await page.keyboard.press(key)
    const { words, isCovered } = await page.evaluate(lookAtFocus)
    // The check comes before the match, so the wanted control must be visible as well.
    expect(isCovered, words).toBe(false)
    if (wanted.test(words)) return
  }
  throw new Error(`No key leads to ${wanted}`)
}

/** Once the page has scrolled there. */
async function lookAtFocus() {
  await new Promise(requestAnimationFrame)
  const focused = document.activeElement
  const place = focused?.parentElement
  // With the focus on nothing in particular, the empty words let goTo press on.
  if (!place || focused === document.body) return { words: '', isCovered: false }
  const { left, width, top, height, bottom } = focused.getBoundingClientRect()
  // The middle and the last pixel row are probed, so a bar over the lower edge alone is noticed. A
  // point outside the window yields null, which counts as covered.
  const isCovered = [top + height / 2, bottom - 1].some(y => {
    const seen = document.elementFromPoint(left + width / 2, y)
    // A card's link lies beneath its words.
    return !place.contains(seen) && !seen?.contains(focused)
  })
  return { words: focused.getAttribute('aria-label') ?? focused.textContent ?? '', isCovered }
}

test('keys alone lead from the board into a contest, and past nothing that is covered', async ({
  page,
}) => {
  // Some hundred stops, each looked at.
  test.slow()
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame()
  const title = `Keys ${crypto.randomUUID().slice(0, 8)}`
  await control('/contests', {
    engagement_type: 'competition',
    player_id: rival.player_id,
    contest_ids: [game.contest_id],
    title,
    buy_in: 10,
  })
  // A bar lies over the end of each page.
  const [outcome] = game.outcomes
  await place(rival, outcome?.order_context_hash ?? '', {
    price: 0.4,
    amount: 5,
    h2h_id: player.player_id,
  })
  const joining = await hold(page, '/competitions/v2/engagements/join')
  await openAs(page, player)

  await goTo(page, /^Pro Basketball/)
  await page.keyboard.press('Enter')
  await goTo(page, /^\w+day, /)
  // This locator follows the focus: after the arrow key it means the newly focused day, whose name
  // must differ from the one read before.
  const day = page.locator(':focus')
  const before = await day.getAttribute('aria-label')
  await page.keyboard.press('ArrowRight')
  await expect(day).not.toHaveAccessibleName(before ?? '')
  await expect(day).toHaveAttribute('aria-selected', 'true')

  await goTo(page, /^Contests$/, 'Shift+Tab')
  await page.keyboard.press('Enter')
  await goTo(page, /^Browse contests$/)
  await page.keyboard.press('Enter')
  await goTo(page, new RegExp(title))
  await page.keyboard.press('Enter')

  const join = page.getByTestId('join-contest')
  await expect(join).toBeEnabled()
  await goTo(page, /^Join/)
  await page.keyboard.press('Enter')
  await joining.isSent()
  await page.keyboard.press('Enter')
  await expect(join).toBeFocused()
  joining.letGo()
  await expect(page.getByText("You're in.")).toBeVisible()
  // Later writes are not held, so a second request to join would be counted here too.
  await (await joining.answered()).toHaveLength(1)

  await goTo(page, /^Portfolio$/)
  await page.keyboard.press('Enter')
  await goTo(page, /^History$/)
})
