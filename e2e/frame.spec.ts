/*
 * Tests what surrounds the app's pages: navigation, titles, history, loading of code, restarts and
 * loss of the connection. Many tests intercept requests with page.route to fail or hold back
 * scripts, then let them through and check what the player sees. Such a route is set up after the
 * app has loaded when only the code of a further page should be affected. Where a reload matters,
 * a mark on the window object tells whether the page is still the same one.
 */
import { expect, type Page, type Route } from '@playwright/test'
import { controlConnection } from './connection'
import { bid, gameOnBoard } from './games'
import { button, tab } from './locators'
import { test } from './ownService'
import {
  APP,
  control,
  newPlayer,
  openAs,
  SERVICE,
  signIn,
  type TestPlayer,
  waitForApp,
} from './service'

const pill = (page: Page) => page.getByTestId('balance-pill')

test('the app opens on the markets, with a tab bar below 1024 px and a sidebar from that width on', async ({
  page,
}) => {
  // One pixel below the limit, and further down exactly on it, so that a shift of the limit by a
  // single pixel is noticed.
  await page.setViewportSize({ width: 1023, height: 800 })
  await page.goto('/')
  await expect(page).toHaveURL('/markets')
  await expect(tab(page, 'Markets')).toHaveAttribute('aria-selected', 'true')
  // A count of 0 means that the sidebar isn't rendered at all, not merely hidden.
  await expect(page.getByRole('navigation')).toHaveCount(0)

  // The low height matters as well: the sidebar's “Sign in” button must still fit into the window
  // completely.
  await page.setViewportSize({ width: 1024, height: 560 })
  const sidebar = page.getByRole('navigation')
  await expect(sidebar.getByRole('link', { name: 'Markets' })).toHaveAttribute(
    'aria-current',
    'page',
  )
  await expect(page.getByRole('tablist')).toHaveCount(0)
  // Within this test the name hides the imported signIn function.
  const signIn = sidebar.getByRole('button', { name: 'Sign in' })
  await expect(signIn).toBeInViewport({ ratio: 1 })
  await signIn.click()
  await expect(page).toHaveURL('/sign-in')
})

test('the document’s title always names the page that shows', async ({ page }) => {
  const { game, away, home, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await newPlayer(), board)
  const heading = page.getByRole('heading', { level: 1 })
  await expect(page).toHaveTitle('Markets | Quorvex')
  // The board has no visible heading, only one for screen readers.
  await expect(heading).toHaveAccessibleName('Markets')
  await page.getByRole('link', { name: /^View game/ }).click()
  // This title is known only once the game has loaded.
  await expect(page).toHaveTitle(`${away} @ ${home} | Quorvex`)
  await expect(heading).toHaveAccessibleName(`${away} @ ${home}`)
  await tab(page, 'Contests').click()
  await expect(page).toHaveTitle('Contests | Quorvex')
  // The history now holds the board, the game and Contests, so going back twice must restore both
  // earlier titles.
  await page.goBack()
  await expect(page).toHaveTitle(`${away} @ ${home} | Quorvex`)
  await page.goBack()
  await expect(page).toHaveTitle('Markets | Quorvex')
})

test('an unknown URL leads to the markets, and “Back” skips it', async ({ page }) => {
  // Gives the history an entry for “Back” to return to at the end.
  await page.goto('/contests')
  // Delays the app's bundle.
  await page.route('**/routedApp-*', async route => {
    await page.waitForTimeout(700)
    await route.continue()
  })
  await page.goto('/no/such/page')
  await expect(page.getByText("This page doesn't exist")).toBeVisible()
  await page.unrouteAll()
  await button(page, 'Go to markets').click()
  await expect(page).toHaveURL('/markets')
  // The unknown URL must have been replaced by /markets in the history. Otherwise “Back” would
  // lead to the error page again.
  await page.goBack()
  await expect(page).toHaveURL('/contests')
})

test('a URL with repeated parameters or an emoji opens its page', async ({ page }) => {
  // The first of the repeated values counts, here “one” rather than “two”.
  await page.goto('/markets?league_id=12&league_id=11&q=one&q=two')
  await expect(page.getByPlaceholder(/^Search/).last()).toHaveValue('one')
  await page.goto('/phone?ref=ann&ref=bob')
  await expect(page.getByLabel('Referral code')).toHaveValue('ann')
  await page.goto('/s/order/%F0%9F%98%80')
  await expect(page.getByText('This offer is no longer available')).toBeVisible()
})

/** Opens the board. Returns a function that tells whether the page is still the same, and not reloaded. */
async function openMarkedBoard(page: Page) {
  // Returns as soon as the server's response arrives, and leaves the waiting to the next two
  // lines.
  await page.goto('/markets', { waitUntil: 'commit' })
  await waitForApp(page)
  await expect(page.getByText('Popular now')).toBeVisible()
  // A reload creates a new window object without this mark, while moving between pages inside the
  // app keeps it. The void keeps evaluate from returning the window itself.
  await page.evaluate(() => void Object.assign(window, { isSame: true }))
  return () => page.evaluate(() => 'isSame' in window)
}

test('a page whose code is no longer on the server shows an error, and opens after a restart', async ({
  page,
}) => {
  await page.goto('/markets')
  await waitForApp(page)
  await expect(page.getByText('Popular now')).toBeVisible()
  // Set only now, so the code that already runs is unaffected and just the code for further pages
  // is missing. The last asterisk also covers script URLs with a query.
  await page.route('**/*.js*', route => route.fulfill({ status: 404 }))
  // Finds the link in the sidebar or the tab in the tab bar, whichever the window's width brings
  // up.
  await page.getByRole('link', { name: 'Portfolio' }).or(tab(page, 'Portfolio')).click()
  await expect(page.getByText('This page couldn’t be opened')).toBeVisible()
  await expect(page.getByText(/^A new version is ready/)).toBeVisible()
  // The URL has already changed although the page failed, so a restart opens the portfolio and not
  // the board.
  await expect(page).toHaveURL(/\/portfolio$/)

  // Has to name the same pattern as the route above, and to come before the retry, or the scripts
  // would fail again.
  await page.unroute('**/*.js*')
  await button(page, 'Try again').click()
  await expect(page.getByText('Your portfolio')).toBeVisible()
})

test('a page that couldn’t load offline opens once the connection is back', async ({
  page,
  context,
}) => {
  const isSame = await openMarkedBoard(page)
  await context.setOffline(true)
  await tab(page, 'Contests').click()
  await expect(page.getByText('You’re offline')).toBeVisible()
  await tab(page, 'Portfolio').click()
  // The notice of the Contests page may still be in the document, so the last one is taken.
  await expect(page.getByText('You’re offline').last()).toBeVisible()
  await context.setOffline(false)
  // Nothing is clicked between the return of the connection and this line: the page that shows
  // must load by itself.
  await expect(page.getByText('Your portfolio')).toBeVisible()
  await tab(page, 'Contests').click()
  await expect(page.getByText(/^Sign in to join pools/)).toBeVisible()
  // Rules out that the pages opened only because the app had reloaded.
  expect(await isSame()).toBe(true)
})

test('an order ticket opens even if its own code arrives before the code that it shares with other pages', async ({
  page,
}) => {
  const start = await (await page.request.get('/')).text()
  // Reads the script's current name from the start page. The lookahead picks the entry whose list
  // of parts is empty, without making that text part of the name.
  const shared = start.match(/__common-\w+\.js(?=","parts":\[\])/)?.[0]
  let isHeld = true
  const held: Route[] = []
  // A route that is neither continued nor fulfilled stays pending. The requests are kept in an
  // array so that they can be released later.
  await page.route(`**/${shared}*`, route => (isHeld ? void held.push(route) : route.continue()))
  // Listens before the app opens, because the ticket's code may arrive while it is still opening.
  const ticket = page.waitForResponse(/OrderTicket-/)
  await openAs(page, await newPlayer())
  await ticket
  await page
    .getByLabel(/ at \d+ cents$/)
    .first()
    .click()
  // The ticket's own code is here and the shared code isn't, so the sheet has to open without its
  // content.
  await expect(page.getByRole('dialog')).toBeVisible()
  // Cleared before the loop, so that a request made meanwhile goes straight through instead of
  // joining the held ones.
  isHeld = false
  for (const route of held) await route.continue()
  await expect(page.getByTestId('ticket-confirm')).toBeVisible()
})

test('a sheet that is opened while a page’s code is loading stays open', async ({ page }) => {
  await openAs(page, await newPlayer(), '/markets')
  // A placeholder until the promise below stores its resolve function here, which happens at once.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/*.js*', async route => {
    await released
    await route.continue()
  })
  await button(page, /^You/).click()
  await button(page.getByRole('dialog'), /^Challenges/).click()
  // The app bar shows before the page's code has loaded.
  await expect(button(page, 'Back')).toBeVisible()
  await button(page, 'Send feedback').filter({ visible: true }).last().click()
  // Typed while the code of the Challenges page is still held back.
  await page.getByLabel('What happened?').fill('It takes long.')
  release()
  await expect(page.getByText('No challenges').first()).toBeAttached()
  // Had the arriving page closed or rebuilt the sheet, the text would be gone.
  await expect(page.getByLabel('What happened?')).toHaveValue('It takes long.')
})

test('a page of another origin can’t show the app in a frame', async ({ page }) => {
  // Puts the outer page on the service's origin. setContent then replaces the content but keeps
  // that origin, so the app is framed by a foreign page.
  await page.goto(`${SERVICE}/control/audit`)
  await page.setContent(`<iframe src="${APP}/markets"></iframe>`)
  // Frame 0 is the page itself and frame 1 the iframe. Chromium shows a refused frame under a
  // chrome-error: URL, and polling allows for the time until it gets there.
  await expect.poll(() => page.frames()[1]?.url()).toMatch(/^chrome-error:/)
})

test('the app doesn’t restart if the player has opened another page meanwhile', async ({
  page,
}) => {
  const isSame = await openMarkedBoard(page)
  await page.route('**/*.js*', route => route.fulfill({ status: 404 }))
  await tab(page, 'Portfolio').click()
  let respond = () => {}
  // “Try again” first requests the page's own URL. This promise tells when that request is made,
  // and the route then holds it until respond is called. By the time the test goes on, respond has
  // been set.
  const requested = new Promise<void>(resolve => {
    void page.route('**/portfolio', async route => {
      resolve()
      await new Promise<void>(continueRoute => {
        respond = continueRoute
      })
      await route.continue()
    })
  })
  await button(page, 'Try again').click()
  await requested
  // Scripts load again from here on, so a restart would succeed if the app still tried one.
  await page.unroute('**/*.js*')
  // The player leaves the failed page while the answer is outstanding, which must call off the
  // restart.
  await tab(page, 'Markets').click()
  // Set up before respond, so that the response can't arrive unnoticed.
  const response = page.waitForResponse('**/portfolio')
  respond()
  await response
  await tab(page, 'Contests').click()
  await expect(page.getByText(/^Sign in to join pools/)).toBeVisible()
  expect(await isSame()).toBe(true)
})

test('the app doesn’t restart while the player is typing an order beside the page', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  // Wide enough for the ticket to stay open beside the page while the player goes to the
  // portfolio.
  await page.setViewportSize({ width: 1440, height: 900 })
  await openAs(page, await newPlayer({ cash: 100 }), board)
  // The bid of 60¢ on the home team leaves 40¢ for the away team, as the two sides add up to a
  // dollar.
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  await page.keyboard.type('2')
  await page.route('**/*.js*', route => route.fulfill({ status: 404 }))
  await page.getByRole('link', { name: 'Portfolio' }).click()
  await button(page, 'Try again').click()

  // The player goes on typing until the site responds.
  const response = page.waitForResponse('**/portfolio')
  // “Restart now” triggers this request. The handler clicks the amount again, since that button
  // has taken the focus, and types 5 after the 2, which makes 25.
  await page.route('**/portfolio', async route => {
    await button(page, 'Amount 2 dollars').click()
    await page.keyboard.type('5')
    await route.continue()
  })
  await page.getByText('Restarting clears what you’ve typed.', { exact: true }).waitFor()
  await button(page, 'Restart now').first().click()
  await response
  // A restart would have cleared the amount. That it reads 25 shows that the typing during the
  // request stopped the restart.
  await expect(button(page, 'Amount 25 dollars')).toBeVisible()
  await page.getByRole('link', { name: 'Markets' }).click()
  await expect(button(page, 'Amount 25 dollars')).toBeVisible()
})

test('a page above the tabs that can’t load keeps its bar with the “Back” button', async ({
  page,
}) => {
  await openAs(page, await newPlayer())
  await page.route('**/*.js*', route => route.fulfill({ status: 404 }))
  await button(page, 'You').click()
  await page.getByText('Challenges', { exact: true }).click()
  await expect(page.getByText('This page couldn’t be opened')).toBeVisible()
  await button(page, 'Back').click()
  await expect(page.getByText('Popular now')).toBeVisible()
})

test('a tip that fails to render doesn’t break its page', async ({ page }) => {
  const { player_id, ...player } = await newPlayer()
  // Answers the player's guidance request with a tip that is null. Allowing it nine times covers
  // repeated reads.
  await control('/faults', {
    player_id,
    path: '/players/v1/guidance/me',
    method: 'GET',
    status: 200,
    body: { guidance: { items: { 'some.tip': null }, evidence: { 'tour.seen': '2026-01-01' } } },
    times: 9,
  })
  // Waits for the logged error, without which the test could pass although the tip was never
  // rendered. The wait begins before the app opens.
  const failed = page.waitForEvent('console', message => /null/.test(message.text()))
  await openAs(page, { player_id, ...player })
  await failed
  await expect(page.getByText('Popular now')).toBeVisible()
  await tab(page, 'Portfolio').click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
})

test('a page above the tabs leads back to the existing tabs, and doesn’t render them twice', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1100, height: 800 })
  await signIn(page, await newPlayer())
  const sidebar = page.getByRole('navigation').last()
  await sidebar.getByRole('link', { name: 'Account' }).click()
  await expect(page).toHaveURL('/account')
  await sidebar.getByRole('link', { name: 'Portfolio' }).click()
  await expect(page).toHaveURL('/portfolio')

  // Crossing the limit swaps the sidebar for the tab bar. Hidden elements are counted too, so a
  // second set of tabs beneath the first would make this 2.
  await page.setViewportSize({ width: 390, height: 844 })
  await expect(page.getByRole('tablist', { includeHidden: true })).toHaveCount(1)
})

test('a balance that changed while the connection was lost is shown after reconnecting', async ({
  page,
}) => {
  // Taken over before signing in, so that the connection is under the test's control from its
  // start.
  const connection = await controlConnection(page)
  const player = await newPlayer({ cash: 100 })
  await signIn(page, player)
  await expect(pill(page)).toHaveAccessibleName(/\$100\.00/)

  connection.cut()
  await spend(player, 10)
  // The order has been placed, but the page can't know of it yet and still shows the old amount.
  await expect(pill(page)).toHaveAccessibleName(/\$100\.00/)
  connection.restore()
  await expect(pill(page)).toHaveAccessibleName(/\$90\.00/)
})

test('while the service fails, the app shows one notice, stays usable, and can retry', async ({
  page,
  service,
}) => {
  await page.clock.install()
  // The fault names no player and the path covers everything, so it goes through this test's
  // service fixture and not the imported control function. The high count outlasts the app's own
  // retries.
  await service.control('/faults', { path: '/', status: 503, times: 10_000 })
  await page.goto('/')
  const notice = page.getByTestId('toast')
  await expect(notice).toHaveText(/^We’re having trouble reaching Quorvex\./)
  await button(notice, 'Dismiss').click()

  await page.clock.fastForward(40_000)
  await tab(page, 'Portfolio').click()
  await expect(button(page, 'Sign in / Sign up')).toBeVisible()
  await tab(page, 'Markets').click()
  await expect(page.getByText("Couldn't load the schedule")).toBeVisible()
  await page.clock.fastForward(1_000)
  // The dismissed notice must not come back, even though 41 seconds have passed and further
  // requests have failed.
  await expect(notice).toHaveCount(0)

  await service.control('/faults', undefined, 'DELETE')
  // The app also retries by itself, and may already have loaded the schedule.
  await button(page, 'Try again').or(button(page, 'Pro Football')).first().click()
  await expect(page.getByText("Couldn't load the schedule")).toBeHidden()
})

/** Places an order that nobody matches. Its cost is deducted from the balance at once. */
async function spend(player: TestPlayer, amount: number) {
  // The game is created on the spot, so no other order exists that could match this one.
  const { outcomes } = await control<{ outcomes: { order_context_hash: string }[] }>('/games', {})
  const order_context_hash = outcomes[0]?.order_context_hash
  await control('/orders', { player_id: player.player_id, order_context_hash, price: 0.5, amount })
}
