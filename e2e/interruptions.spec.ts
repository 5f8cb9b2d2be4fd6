/*
 * Puts a page through changes from outside the app while a player is in the middle of something: a
 * new window width, a rotated phone, dark mode, a translated DOM, a lost connection. Each entry of
 * TESTS receives a page, creates its own players and games through the service, makes the change
 * and then checks that amounts, focus, orders and texts have survived it. The entries share helper
 * functions but no variables, so each must set up all it needs. The one test at the end passes the
 * whole record to runInParallel.
 */
import { expect, type Page, test } from '@playwright/test'
import { bid, type Game, newGame, place } from './games'
import { holdWrite } from './heldRequests'
import { button, confirmOrder, tab } from './locators'
import { type ParallelTests, runInParallel } from './parallelTests'
import { control, newPlayer, openAs, SERVICE, sendAs } from './service'

// Real money is allowed at this location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

/** Below 1280 px the order ticket covers the board. From that width on, it is beside the board. */
const resizeTo = (page: Page, width: 1_000 | 1_400) => page.setViewportSize({ width, height: 900 })

/** Opens the page of a new game. Returns the button with the price of its away team. */
async function openGame(page: Page) {
  const game = await newGame()
  // A bid of 0.60 on the home team is the other side of an away price of 1 − 0.60 = 0.40, hence
  // the 40 cents in the label below.
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer({ cash: 100 }), urlOf(game))
  // The title reads “away @ home”, so the part before “ @ ” is the away team. Nothing waits for
  // the button here; the locator searches anew at each use.
  return button(page, `${game.title.split(' @ ')[0]} to win at 40 cents`)
}

const urlOf = ({ contest_id }: Game) => `/markets/${contest_id}?contest_type=team`

/** Returns the text colour and the background colour of each visible text. */
const colours = (page: Page) =>
  page.getByText(/\S/).evaluateAll(texts =>
    texts
      .filter(text => text.checkVisibility())
      .map(text => {
        let background: Element | null = text
        // A transparent element shows what lies behind it, so the search climbs until an ancestor
        // has a colour of its own. If even the root has none, the body's colour stands in.
        while (background && getComputedStyle(background).backgroundColor === 'rgba(0, 0, 0, 0)') {
          background = background.parentElement
        }
        const { backgroundColor } = getComputedStyle(background ?? document.body)
        // The words are part of the string so that two lists can be compared text by text, not
        // just colour by colour.
        return `${text.textContent}: ${getComputedStyle(text).color} on ${backgroundColor}`
      }),
  )

/** Changes the page as a browser's translation does: it replaces each text node with elements of its own. */
const translate = (page: Page) =>
  page.evaluate(() => {
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const found: Text[] = []
    // All nodes are collected before the first is replaced. A walker whose current node has been
    // taken out of the document finds no way on from there, and the loop would end early.
    while (texts.nextNode()) found.push(texts.currentNode as Text)
    for (const text of found) {
      if (!text.data.trim() || text.parentElement?.closest('script,style')) continue
      const outer = document.createElement('font')
      const inner = outer.appendChild(document.createElement('font'))
      inner.textContent = text.data
      // The original text node leaves the document. Code that still holds a reference to it would
      // update text that nobody sees, which is the situation the translation tests are after.
      text.replaceWith(outer)
    }
  })

/** Events outside the app, such as a lost connection or a rotated screen. The player must lose nothing. */
const TESTS: ParallelTests = {
  'an order ticket keeps its amount and its pending order when the width of the window changes':
    async page => {
      await resizeTo(page, 1_000)
      const price = await openGame(page)
      await price.click()
      await button(page, 'Raise the amount by $5').click()
      await resizeTo(page, 1_400)
      await button(page, 'Raise the amount by $5').click()
      await resizeTo(page, 1_000)
      // One press at each width gives 5 + 5 = 10. A ticket that was built anew by the resize would
      // have lost the first 5.
      await expect(button(page, 'Amount 10 dollars')).toBeVisible()

      // The hold must be in place before the order is confirmed, so that the order is still
      // pending during all three resizes.
      const order = await holdWrite(page, '/orders/order/place')
      await confirmOrder(page)
      const sending = page.getByText('Sending your order')
      for (const width of [1_400, 1_000, 1_400] as const) {
        await expect(sending).toBeVisible()
        await resizeTo(page, width)
      }
      order.release()
      await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
      // The player began with 100 and the order cost 10.
      await expect(page.getByTestId('sidebar-balance')).toContainText('90.00')
      // One answer means that no resize made the page send the order a second time.
      await order.expectAnswered().toHaveLength(1)
    },

  'a password field keeps the focus when the phone is rotated while the player types':
    async page => {
      await page.goto('/sign-in')
      const name = page.getByLabel('Username, email or phone')
      await name.fill('ana')
      await page.getByLabel('Password', { exact: true }).click()
      await page.keyboard.type('my 2nd')
      await page.setViewportSize({ width: 844, height: 390 })
      // The keyboard types into whatever has the focus, so these letters reach the password only
      // if the rotation has left the focus there.
      await page.keyboard.type(' one')
      await expect(page.getByLabel('Password', { exact: true })).toHaveValue('my 2nd one')
      await expect(name).toHaveValue('ana')
    },

  'a hidden tab of a contest also changes its colours when the system switches to dark mode':
    async page => {
      const contest = await control<{ engagement_key: string }>('/contests', {
        engagement_type: 'competition',
        contest_ids: [(await newGame()).contest_id],
      })
      const url = `/contests/${encodeURIComponent(contest.engagement_key)}`
      await openAs(page, await newPlayer(), url)
      const entries = page.getByTestId('entries-made')
      await expect(entries).toBeVisible()
      const lightColours = await colours(page)
      await tab(page, 'Leaderboard').click()
      // The colours must change while this tab is out of sight; switching before it is hidden
      // would test the visible case instead.
      await expect(entries).toBeHidden()
      await page.emulateMedia({ colorScheme: 'dark' })
      await expect(page.locator('html')).toHaveCSS('color-scheme', 'dark')
      await tab(page, 'Play').click()
      await expect(entries).toBeVisible()
      const darkColours = await colours(page)
      // A string found in both lists is a text that kept its light colours on a dark page. Texts
      // whose words have changed in between are not compared.
      expect(darkColours.filter(each => lightColours.includes(each))).toEqual([])
    },

  'a portfolio that the browser has translated still updates when an order is cancelled':
    async page => {
      const player = await newPlayer({ cash: 100 })
      const game = await newGame()
      await bid(game, 'Winner', 'home', 0.6)
      const away = game.outcomes.find(({ market, side }) => market === 'Winner' && side === 'away')
      const hash = away?.order_context_hash ?? ''
      await place(player, hash, { price: 0.4, amount: 10 })
      // The order at 0.40 meets the home bid, since 0.40 + 0.60 = 1. This one stays open, since
      // 0.30 + 0.60 is only 0.90, and so it is the one working order that the page counts.
      const order_id = await place(player, hash, { price: 0.3, amount: 15 })
      await openAs(page, player, '/portfolio')
      await expect(page.getByText(/1 working/)).toBeVisible()
      await translate(page)
      // The cancellation is sent outside the page, which has to learn of it by itself.
      await sendAs(player, 'POST', '/markets/v2/orders/order/cancel', { order_id })
      await expect(page.getByText(/1 working/)).toBeHidden()
      // The count would also vanish if the whole page had broken down; the title shows that it has
      // not.
      await expect(page.getByText(game.title).first()).toBeVisible()
    },

  'a game’s page that the browser has translated still shows the current line': async page => {
    const game = await newGame()
    await bid(game, 'Total', 'over', 0.3, 41.5)
    await openAs(page, await newPlayer(), urlOf(game))
    // The pattern leaves the number open, so the same locator finds the heading before and after
    // the line moves.
    const total = page.getByRole('heading', { name: /^Total \d/ })
    await expect(total).toHaveText('Total 41.5')
    await translate(page)
    // The page shows the line whose prices are closest to 50¢.
    await bid(game, 'Total', 'over', 0.5, 71.5)
    await expect(total).toHaveText('Total 71.5')
  },

  'an order that was started offline can be placed after reconnecting, even if another page failed to load':
    async page => {
      // Waiting starts before the page opens, because a response that has already arrived would be
      // missed. The ticket's code must be there before the connection is cut.
      const fetched = page.waitForResponse(/OrderTicket/)
      const price = await openGame(page)
      await fetched
      await expect(price).toBeVisible()
      // A full reload would wipe this mark from the window. Finding it at the end shows that the
      // app recovered without one.
      await page.evaluate(() => void Object.assign(window, { mark: 'here' }))
      await page.context().setOffline(true)
      await tab(page, 'Contests').click()
      await expect(page.getByText('You’re offline')).toBeVisible()
      await tab(page, 'Markets').click()
      await price.click()
      await button(page, 'Raise the amount by $5').click()
      await page.context().setOffline(false)
      await confirmOrder(page)
      await expect(page.getByText('Filled at 40¢').first()).toBeVisible()
      await button(page, 'Done').click()
      expect(await page.evaluate(() => Reflect.get(window, 'mark'))).toBe('here')
      await tab(page, 'Contests').click()
      await expect(button(page, 'Browse contests')).toBeVisible()
    },

  'an app that was opened while the service was unreachable loads the leagues and the player afterwards':
    async page => {
      const calls = `${SERVICE}/**`
      await page.route(calls, route => route.abort())
      await openAs(page, await newPlayer({ first_name: 'Ana', last_name: 'Reyes' }))
      const again = button(page, 'Try again').first()
      await expect(again).toBeVisible()
      await page.unroute(calls)
      // The app also retries by itself, and may already have loaded the leagues.
      const league = button(page, 'Pro Football')
      // Both buttons may be on the page at once, and a click on two matches is an error, hence
      // first().
      await again.or(league).first().click()
      await expect(league).toBeVisible()
      // AR are the initials of Ana Reyes, so the player has been loaded too, not just the leagues.
      await expect(button(page, 'You')).toContainText('AR')
    },
}

test('players lose nothing when the window, the colours, the language or the connection changes', async ({
  browser,
}) => {
  await runInParallel(browser, TESTS)
})
