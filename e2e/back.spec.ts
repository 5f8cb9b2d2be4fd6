/*
 * Drives the app in a browser and checks where “Back”, “Forward”, the tabs and the arrows in a
 * page lead, and what state a page has when it is shown again. The tests set up players, prices
 * and notifications through the service, then compare URLs, scroll positions and filled-in values
 * before and after a detour. Loops turn the tables `WAYS_BACK` and `STEPS` into tests, so a new
 * case there is a new entry. Order matters throughout: a page has to be visibly there before the
 * next navigation, or “Back” could act on the wrong history entry.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { bid, buy, chooseTomorrow, gameOnBoard, newGame, place } from './games'
import { button, tab } from './locators'
import { waitToRead } from './readingTime'
import {
  appRoot,
  control,
  enterPassword,
  latestCode,
  newPlayer,
  openAs,
  type TestPlayer,
} from './service'

/** Scrolls the board and waits until it stops. Returns the first card whose top is visible, and its position. */
async function scrollDown(page: Page, distance: number) {
  const { width, height } = page.viewportSize() ?? { width: 0, height: 0 }
  await expect(appRoot(page).getByText('¢').first()).toBeAttached()
  // The wheel acts on whatever is under the pointer, so the pointer has to be over the board.
  await page.mouse.move(width / 2, height / 2)
  await page.mouse.wheel(0, distance)
  const cards = page.getByRole('link', { name: /^View (game|market)$/ })
  const tops = () => cards.evaluateAll(all => all.map(card => card.getBoundingClientRect().top))
  // The board is at rest once two successive polls read the same positions. A reading is joined
  // into one string, so a single moving card is enough to poll again.
  let before = ''
  await expect
    .poll(async () => {
      const now = String(await tops())
      const isAtRest = now === before
      before = now
      return isAtRest
    })
    .toBe(true)
  // Takes the smallest top beyond 100: of −320, 40, 180 and 420 that is 180. The next line reads
  // the positions again and looks for that exact number to get the card's index, which works
  // because the board has stopped.
  const top = (await tops()).filter(top => top > 100).sort((one, other) => one - other)[0] ?? 0
  return { top, card: cards.nth((await tops()).indexOf(top)) }
}

test('“Back” returns to the board’s scroll position, even if the visit began on the board', async ({
  page,
}) => {
  await openAs(page, await newPlayer({ cash: 100 }))
  await page.goto('/markets')
  const { card, top } = await scrollDown(page, 400)
  const url = await card.getAttribute('href')
  // Finds the card by its `href`, because its index in the list may differ after the return.
  const cardTop = () =>
    page
      .locator(`a[href="${url}"]`)
      .last()
      .evaluate(link => link.getBoundingClientRect().top)

  const waysBack = {
    'the browser’s Back': () => page.goBack(),
    'the page’s own arrow': () => page.getByLabel(/^Back/).first().click(),
  }
  for (const [way, goBack] of Object.entries(waysBack)) {
    await page.locator(`a[href="${url}"]`).last().click()
    await page.waitForURL('**/markets/*')
    // A property of `window` survives navigation within the app but not a reload. `void` keeps
    // `evaluate` from trying to return the whole window.
    await page.evaluate(mark => void Object.assign(window, { mark }), way)
    await goBack()
    await page.waitForURL('**/markets')
    // With precision 0 the position may differ by less than half a pixel. Polling leaves time for
    // the scroll position to be restored after the URL has changed.
    await expect.poll(cardTop, way).toBeCloseTo(top, 0)
    // The mark is still there, so the page wasn't reloaded.
    expect(await page.evaluate(() => Reflect.get(window, 'mark'))).toBe(way)
  }
})

test('a link keeps its URL and adds no history entry while the code of its page is loading', async ({
  page,
}) => {
  const { game, away } = await gameOnBoard()
  const url = `/markets/${game.contest_id}`
  // The promise's executor runs at once, so `release` is already the real function when the route
  // handler and the test body use it.
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  // The brackets may be percent-encoded in the URL, so the path is decoded before the comparison.
  const isPageScript = ({ pathname }: URL) =>
    decodeURIComponent(pathname).includes('/[contest_id]-')
  // Starts listening before the navigation; otherwise the request could pass unnoticed and the
  // later `await` would time out.
  const scriptRequest = page.waitForRequest(request => isPageScript(new URL(request.url())))
  await page.route(isPageScript, async route => {
    await released
    await route.continue()
  })
  // Waiting for the default `load` event could hang, since the page's script is held back until
  // `release` is called.
  await page.goto(url, { waitUntil: 'commit' })
  await scriptRequest
  const pages = () => page.evaluate(() => history.length)
  // Waits until a `page` field appears in the history state, so that the baseline is taken after
  // the app's own start-up has touched the history.
  await expect.poll(() => page.evaluate(() => history.state?.page)).toBeTruthy()
  const before = await pages()
  await expect(page).toHaveURL(url)
  release()
  await expect(page.getByText(away).first()).toBeVisible()
  await expect(page).toHaveURL(url)
  // Comparing lengths shows an added entry even when the URL is the same; replacing an entry
  // leaves the length alone.
  expect(await pages()).toBe(before)
})

const BOARD = '/markets?league_id=12'

type NavigationStep = (page: Page, card: Locator) => Promise<unknown>

/**
 * Waits for the game page to show before it resolves, so the following “Back” can't start from a
 * half-finished navigation.
 */
const openGame: NavigationStep = async (page, card) => {
  await card.click()
  await expect(page.getByPlaceholder('Search markets and players')).toBeVisible()
}

/** Ways from the board to another page and back, by the width of the window. */
const WAYS_BACK: Record<number, Record<string, NavigationStep[]>> = {
  1440: {
    'its game and the browser’s Back': [openGame, page => page.goBack()],
  },
  390: {
    'the portfolio and the tab bar': [
      page => tab(page, 'Portfolio').click(),
      page => expect(page.getByText('Nothing open yet')).toBeVisible(),
      page => tab(page, 'Markets').click(),
    ],
  },
}

// Integer-like keys are enumerated in ascending order, so the 390 px test is declared first. They
// come as strings, hence the `Number(width)` below.
for (const [width, waysBack] of Object.entries(WAYS_BACK)) {
  test(`at ${width} px a league’s board keeps its scroll position, whichever way leads back to it`, async ({
    page,
  }) => {
    await page.setViewportSize({ width: Number(width), height: 844 })
    await openAs(page, await newPlayer({ cash: 100 }), BOARD)
    const { card, top } = await scrollDown(page, 300)
    const url = await card.getAttribute('href')
    const cardLink = page.locator(`a[href="${url}"]`).last()
    for (const [way, steps] of Object.entries(waysBack)) {
      // Checks such as “Nothing open yet” are steps as well, which keeps the second navigation
      // from overtaking the first.
      for (const step of steps) await step(page, cardLink)
      await page.waitForURL(`**${BOARD}`)
      await expect.poll(async () => (await cardLink.boundingBox())?.y, way).toBeCloseTo(top, 0)
      await expect(page.getByText('This page couldn’t be opened')).toBeHidden()
    }
  })
}

test('the sidebar opens the board of all leagues, and doesn’t render a second one', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1440, height: 844 })
  await openAs(page, await newPlayer({ cash: 100 }), BOARD)
  await page.getByRole('link', { name: 'Portfolio' }).click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  await page.getByRole('link', { name: 'Markets', exact: true }).click()
  await expect(page).toHaveURL(/\/markets$/)
  // The count includes hidden elements, so a second board that is kept in the document out of
  // sight would fail here.
  await expect(page.getByText('Popular now')).toHaveCount(1)
})

test('“Back” returns through the tabs in reverse order, including those visited twice', async ({
  page,
}) => {
  await openAs(page, await newPlayer())
  const visited = ['Portfolio', 'Markets', 'Contests', 'Markets']
  for (const name of visited) {
    await tab(page, name).click()
    await expect(page).toHaveURL(`/${name.toLowerCase()}`)
  }
  // The last tab is where the player already is, so it's left out: “Back” has to lead to Contests,
  // Markets and Portfolio.
  for (const name of visited.slice(0, -1).reverse()) {
    await page.goBack()
    await expect(page).toHaveURL(`/${name.toLowerCase()}`)
  }
})

test('“Back” closes an open sheet, and from the page beneath returns to the board with its current prices', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.4)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  const card = page.getByRole('link', { name: 'View game' })
  const sheet = page.getByRole('dialog')
  const discussion = button(page, /^Discussion/)
  // A bid of 40 cents on home is an offer of away at 100 − 40 = 60 cents.
  await expect(button(page, `${away} to win at 60 cents`)).toBeVisible()
  await card.click()
  await page.waitForURL('**/markets/*')
  await discussion.click()
  await waitToRead(sheet.getByRole('button', { name: 'Close' }))
  await page.goBack()
  await expect(sheet).toBeHidden()
  await expect(page).toHaveURL(/markets\/\d+/)

  // This time the sheet is closed with its button. The single “Back” further down must then leave
  // the game page, so closing may not leave an entry behind in the history.
  await discussion.click()
  await sheet.getByRole('button', { name: 'Close' }).click()
  await expect(sheet).toBeHidden()
  // Changes the price while the board is out of sight: 100 − 55 = 45 cents. Old prices kept from
  // the first visit would still say 60.
  await bid(game, 'Winner', 'home', 0.55)
  await page.goBack()
  await page.waitForURL(`**${board}`)
  await expect(button(page, `${away} to win at 45 cents`)).toBeVisible()
})

test('“Back” from a page of the wallet returns to the wallet, even after a reload', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAs(page, player, '/portfolio')
  await page.getByRole('button', { name: /Open your wallet/ }).click()
  await page.getByRole('button', { name: 'Open wallet' }).click()
  const home = page.getByText('Available to trade')
  // Checks both ends of the detour. As it first expects the wallet's own page, each repeated call
  // also proves that the action before it led back there.
  const open = async () => {
    await expect(home).toBeVisible()
    await page.getByRole('button', { name: 'All limits' }).click()
    await expect(page.getByRole('button', { name: 'Back to the wallet' })).toBeVisible()
  }

  await open()
  await page.goBack()
  await open()
  await page.getByRole('button', { name: 'Back to the wallet' }).click()
  await open()
  await page.reload()
  await open()
  await page.getByRole('button', { name: 'Close wallet' }).click()
  await expect(page).toHaveURL(/\/portfolio$/)
  await page.goBack()
  await expect(page).not.toHaveURL(/wallet/)
})

test('“Back” from a deposit that was opened by its URL returns to the page before', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAs(page, player, '/groups')
  const deposit = page.getByRole('dialog', { name: 'Add funds' })
  // Each round ends on `/groups`, where the next one begins, so both URLs are tried from the same
  // place. “Forward” must open the deposit again as well.
  for (const url of ['/wallet?view=deposit', '/quick-deposit']) {
    await page.goto(url)
    await expect(deposit).toBeVisible()
    await page.goBack()
    await page.waitForURL('**/groups')
    await page.goForward()
    await expect(deposit).toBeVisible()
    await page.goBack()
    await page.waitForURL('**/groups')
  }
})

test('a form in the wallet keeps its content while the player visits the page of a notification', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  const { player_id } = player
  await control('/payments', { player_id, pin: '2468', methods: ['crypto'] })
  await openAs(page, player, '/wallet')
  await button(page, 'Add').click()
  await button(page, /^Credit \/ Debit Card/).click()
  const card = page.getByLabel('Card number')
  await card.fill('4111')

  const notification = { title: 'You came 1st', category: 'contests.results', importance: 'high' }
  const link = { pathname: '/account/guide' }
  // Sent while the form is filled in, so the notification reaches a page that has something to
  // lose.
  await control('/notifications', { player_id, ...notification, link }, 'POST')
  await button(page, 'View').first().click()
  await expect(page.getByText('How Quorvex works')).toBeVisible()
  await page.goBack()
  await expect(card).toBeVisible()
  await expect(card).toHaveValue('4111')
  // The visit to the guide has been used up by the first “Back”. The next two must step through
  // “Add Account” to the wallet, without passing the guide again.
  await page.goBack()
  await expect(page.getByText('Add Account')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('Available to trade')).toBeVisible()
})

test('“Back” returns to the selected league, even if a ticket was closed before it was selected', async ({
  page,
}) => {
  await openAs(page, await newPlayer({ cash: 100 }), BOARD)
  const ticket = page.getByRole('dialog')
  await button(page, / at \d+ cents$/)
    .first()
    .click()
  await expect(ticket).toBeVisible()
  // Opening the ticket may have added to the history; closing it here, before the league is
  // selected, must not upset the later “Back”.
  await page.keyboard.press('Escape')
  await expect(ticket).toBeHidden()
  await button(page, 'Pro Football').click()
  await expect(page).not.toHaveURL(BOARD)
  const chosen = page.url()
  await page
    .getByRole('link', { name: /^View (game|market)$/ })
    .first()
    .click()
  await page.waitForURL('**/markets/*')
  await page.goBack()
  await expect(page).toHaveURL(chosen)
})

test('after “Back” the board’s prices can be pressed again, and have the colours that were selected meanwhile', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1280, height: 900 })
  const { game, board } = await gameOnBoard()
  // The two bids put both outcomes on offer: away at 100 − 60 = 40 cents and home at 100 − 30 =
  // 70.
  await bid(game, 'Winner', 'home', 0.6)
  await bid(game, 'Winner', 'away', 0.3)
  await openAs(page, await newPlayer({ cash: 100 }), board)
  const prices = page.getByRole('button', { name: / at \d+ cents/ }).filter({ visible: true })
  /** Returns the background colours of the prices that are on offer. Implied prices have no opaque background. */
  const colours = () =>
    prices.evaluateAll(cells =>
      cells
        .map(cell => getComputedStyle(cell).backgroundColor)
        .filter(colour => colour.startsWith('rgb(')),
    )
  const unavailable = page.getByRole('button', { name: /no liquidity/ }).filter({ visible: true })
  await expect(prices.first()).toBeEnabled()
  await expect(unavailable).toHaveCount(0)
  const [light] = await colours()
  await prices.first().click()
  await expect(unavailable.first()).toBeVisible()

  // Leaves the board while the ticket is open and closes the ticket on the other page. The board
  // has to notice that although it's out of sight, or its prices would still read as having no
  // liquidity.
  const portfolio = page.getByRole('link', { name: 'Portfolio' }).first()
  await portfolio.click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  await button(page, 'Close').click()
  await expect(page.getByTestId('ticket-confirm')).toHaveCount(0)
  await page.goBack()
  await expect(prices.first()).toBeVisible()
  await expect(unavailable).toHaveCount(0, { timeout: 5_000 })

  await portfolio.click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  // The appearance also changes away from the board, so a colour left over from the light one
  // would be found after “Back”.
  await page.getByLabel('Dark appearance').click()
  await page.goBack()
  await expect(prices.first()).toBeVisible()
  expect(await colours()).not.toContain(light)
})

/**
 * Pages and sheets can stay in the document while hidden; without the filter their texts would
 * match as well.
 */
const visibleText = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true })

/** A step that replaces the content of a page or sheet, and what “Back” has to return to. */
type Step = {
  /**
   * Is merged over `cash: 100`, so a step can override or add properties of the new player.
   */
  player?: Parameters<typeof newPlayer>[0]
  /** Opens the page or sheet, and fills some of it in. */
  open: (page: Page, player: TestPlayer) => Promise<unknown>
  /**
   * Is called again after each way back, so it has to start from what `previous` describes and
   * work more than once.
   */
  enter: (page: Page) => Promise<unknown>
  /**
   * Has to match only while the step is shown, because the test takes its disappearance as the
   * sign that the step has closed.
   */
  step: (page: Page) => Locator
  /** The content that the step replaces, with what was filled in. */
  previous: (page: Page) => Locator
  /** Another way back, besides the browser's “Back”. */
  otherWayBack?: (page: Page) => Promise<unknown>
}

const pressEscape = (page: Page) => page.keyboard.press('Escape')
/**
 * The exact name excludes longer labels such as “Back to the wallet”.
 */
const pressBackArrow = (page: Page) => page.getByLabel('Back', { exact: true }).first().click()

/**
 * Leaves a ticket with an amount of 12 and its keypad closed. The bid of 60 cents on home offers
 * away at 40, the price that is pressed.
 */
async function fillTicket(page: Page, player: TestPlayer) {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  await page.keyboard.type('12')
  await button(page, 'Close the keypad').click()
}
/**
 * The amount is part of the button's name, so finding the button also proves that the 12 was kept.
 */
const ticketAmount = (page: Page) => button(page, 'Amount 12 dollars')

async function openWallet(page: Page, player: TestPlayer) {
  const methods = ['card', 'crypto']
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  await openAs(page, player, '/wallet')
}

async function openFirstWallet(page: Page, player: TestPlayer) {
  await control('/payments', { player_id: player.player_id, pin: '2468' })
  await openAs(page, player, '/wallet')
}

/**
 * The keys become part of the test titles, and an entry holds what differs between the tests; the
 * loop below supplies the order of actions.
 */
const STEPS: Record<string, Step> = {
  'the keypad of an order ticket': {
    open: fillTicket,
    enter: page => ticketAmount(page).click(),
    step: page => button(page, 'Close the keypad'),
    previous: ticketAmount,
    otherWayBack: pressEscape,
  },
  'the search for an opponent in an order ticket': {
    open: fillTicket,
    enter: async page => {
      await button(page, /^Order type: /).click()
      await page.getByText('Head-to-head', { exact: true }).click()
    },
    step: page => visibleText(page, 'Challenge a player'),
    previous: ticketAmount,
    otherWayBack: pressEscape,
  },
  'the explanation of other fill prices in an order ticket': {
    open: fillTicket,
    enter: page => button(page, /^Why it can fill/).click(),
    step: page => visibleText(page, /^Prices move in real time/),
    previous: ticketAmount,
    otherWayBack: pressEscape,
  },
  'the address form inside the card form': {
    open: async (page, player) => {
      await openWallet(page, player)
      await button(page, 'Add').click()
      await button(page, /^Credit \/ Debit Card/).click()
      await page.getByLabel('Card number').fill('4111')
    },
    enter: page => button(page, 'Change').click(),
    step: page => page.getByLabel('Street address'),
    // Both conditions apply to one element, so a card number field that was emptied on the way
    // back doesn't match.
    previous: page => page.getByLabel('Card number').and(page.locator('[value="4111"]')),
  },
  'the address form inside the deposit form': {
    open: async (page, player) => {
      await openWallet(page, player)
      await button(page, 'Deposit').click()
      await page.getByLabel('Amount').fill('77')
    },
    enter: async page => {
      await button(page, /^Billing address/).click()
      await button(page, 'Add an address').click()
    },
    step: page => page.getByLabel('Street'),
    previous: page => page.getByLabel('Amount').and(page.locator('[value="77"]')),
  },
  'the list of new payment methods inside the deposit form': {
    open: async (page, player) => {
      await openWallet(page, player)
      await button(page, 'Deposit').click()
      await page.getByLabel('Amount').fill('77')
    },
    // Choosing a payment method lies between the form and the list, but a single “Back” must reach
    // the form with its 77.
    enter: async page => {
      await button(page, /^Pay with/).click()
      await button(page, 'Add an account').click()
    },
    step: page => button(page, /^Credit \/ Debit Card/),
    previous: page => page.getByLabel('Amount').and(page.locator('[value="77"]')),
  },
  'the address form of a payment method': {
    open: async (page, player) => {
      await openWallet(page, player)
      await button(page, /^VISA/).click()
      await button(page, /^Billing Address/).click()
    },
    enter: page => button(page, 'New Address').click(),
    step: page => page.getByLabel('Street'),
    previous: page => button(page, 'New Address'),
  },
  'the form for the spending limit of a payment method': {
    open: async (page, player) => {
      await openWallet(page, player)
      await button(page, /^VISA/).click()
    },
    enter: page => button(page, /^Set Limit/).click(),
    step: page => visibleText(page, 'Set Spending Limit'),
    previous: page => button(page, /^Billing Address/),
  },
  'the step that links a first bank': {
    player: { verified: false },
    open: openFirstWallet,
    enter: page => button(page, 'Link a bank account').click(),
    step: page => button(page, 'Back'),
    previous: page => visibleText(page, 'Set up your wallet'),
  },
  'the address step before linking a first bank': {
    player: { verified: false },
    // Goes one step further than the entry above. Its starting point is itself a step, so the
    // test's last “Back” has to leave “Link your bank” as well.
    open: async (page, player) => {
      await openFirstWallet(page, player)
      await button(page, 'Link a bank account').click()
    },
    enter: page => button(page, 'Change').click(),
    step: page => page.getByLabel('Street address'),
    previous: page => visibleText(page, 'Link your bank'),
  },
  'the second page of the welcome tour': {
    open: async (page, player) => {
      await openAs(page, player, '/account')
      await button(page, 'Replay the welcome tour').click()
    },
    enter: page => button(page, 'Next').click(),
    step: page => button(page.getByRole('dialog'), 'Back'),
    previous: page => button(page, 'Skip'),
    otherWayBack: pressEscape,
  },
  'the selection of notifications': {
    open: async (page, player) => {
      const notification = { title: 'First', category: 'trading.fills' }
      await control('/notifications', { player_id: player.player_id, ...notification }, 'POST')
      await openAs(page, player, '/notifications')
    },
    // Holds the pointer down for 600 ms, because a short click opens the notification instead of
    // selecting it.
    enter: page => button(page, 'First. unread').click({ delay: 600 }),
    step: page => button(page, 'Archive 1'),
    previous: page => button(page, 'First. unread'),
    otherWayBack: pressBackArrow,
  },
  'the parlay that a wager was turned into': {
    open: async (page, player) => {
      const { player_id } = await newPlayer()
      const game = await newGame()
      await bid(game, 'Winner', 'home', 0.5)
      const contest = await control<{ engagement_key: string }>('/contests', {
        engagement_type: 'competition',
        player_id,
        players: [player.player_id],
        contest_ids: [game.contest_id],
        scoring_mode: 'net',
        starting_balance: 100,
      })
      await openAs(page, player, `/contests/${encodeURIComponent(contest.engagement_key)}`)
      await page
        .getByTestId(/^pick-/)
        .and(page.locator(':enabled'))
        .first()
        .click()
      await page.getByTestId('wager-amount').fill('25')
    },
    enter: page => page.getByTestId('wager-add-leg').click(),
    step: page => page.getByTestId('parlay-review'),
    previous: page => page.getByTestId('wager-amount').and(page.locator('[value="25"]')),
    otherWayBack: pressBackArrow,
  },
  'the third step of a new wager contest': {
    open: async (page, player) => {
      await openAs(page, player, '/contests')
      await page.getByTestId('create-engagement').click()
      await page.getByRole('radio', { name: /^Wager/ }).click()
      await chooseTomorrow(page)
      await page
        .getByTestId(/^bulk-market-/)
        .first()
        .click()
    },
    enter: page => page.getByTestId('wizard-next').click(),
    step: page => page.getByTestId('create-title'),
    // The strip of days still shows tomorrow, not today.
    previous: page =>
      page
        .getByTestId('date-strip')
        .getByRole('tab', { selected: true })
        .filter({ hasNotText: 'TODAY' }),
    otherWayBack: pressBackArrow,
  },
  'the last step of a new squares contest': {
    open: async (page, player) => {
      await openAs(page, player, '/contests')
      await page.getByTestId('create-engagement').click()
      await page.getByRole('radio', { name: /^Auction Squares/ }).click()
      await chooseTomorrow(page)
      await page
        .getByTestId(/^create-event-/)
        .first()
        .click()
      await page.getByTestId('wizard-next').click()
      await page.getByTestId('create-title').fill('My board')
      await page.getByTestId('create-description').fill('For friends')
    },
    enter: page => page.getByTestId('wizard-next').click(),
    step: page => page.getByTestId('submit-create'),
    previous: page => page.getByTestId('create-title').and(page.locator('[value="My board"]')),
    otherWayBack: pressBackArrow,
  },
}

for (const [name, { player, open, enter, step, previous, otherWayBack }] of Object.entries(STEPS)) {
  test(`“Back” closes only ${name}`, async ({ page }) => {
    await open(page, await newPlayer({ cash: 100, ...player }))
    // The browser's “Back” comes twice, around the other way, so the third round shows that the
    // other way left the history in order. A step without another way gets two rounds.
    for (const goBack of [() => page.goBack(), otherWayBack, () => page.goBack()]) {
      if (!goBack) continue
      await expect(previous(page)).toBeVisible()
      await enter(page)
      await waitToRead(step(page))
      await goBack(page)
      await expect(step(page)).toBeHidden()
      await expect(previous(page)).toBeVisible()
    }
    // A last “Back” must leave the starting point too. An entry left over from one of the rounds
    // would keep it on screen.
    await page.goBack()
    await expect(previous(page)).toBeHidden()
  })
}

test('the tab bar returns to an unfinished new contest, and “Back” from there to its previous step', async ({
  page,
}) => {
  await openAs(page, await newPlayer(), '/contests')
  await page.getByTestId('create-engagement').click()
  const format = page.getByRole('radio', { name: /^Auction Squares/ })
  await format.click()
  // Both rounds end with the format checked on the first step, which is where the second round
  // picks up.
  for (const goBack of [pressBackArrow, () => page.goBack()]) {
    await page.getByTestId('wizard-next').click()
    await tab(page, 'Markets').click()
    await expect(page).toHaveURL('/markets')
    await tab(page, 'Contests').click()
    await expect(page).toHaveURL('/contests/create')
    await expect(format).toBeHidden()
    await goBack(page)
    await expect(format).toBeChecked()
  }
})

test('“Back” restores each page as it was, including those that closed when the player opened a tab', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1440, height: 844 })
  await openAs(page, await newPlayer(), '/portfolio')
  const open = async (name: string) => {
    await page.getByRole('link', { name, exact: true }).first().click()
    await expect(page).toHaveURL(`/${name.toLowerCase()}`)
  }
  for (const name of ['Markets', 'Groups', 'Contests']) await open(name)
  await page.getByTestId('create-engagement').click()
  const format = page.getByRole('radio', { name: /^Auction Squares/ })
  await format.click()
  await expect(format).toBeHidden()
  await page.getByRole('link', { name: 'Challenges', exact: true }).click()
  await button(page, 'Find a game').click()
  await expect(page).toHaveURL('/markets')

  // A round starts and ends on `/markets`, so it can be repeated. The second one shows that going
  // forward has restored the entries rather than replaced them.
  for (const _time of ['once', 'after “Forward”']) {
    await page.goBack()
    await expect(page).toHaveURL('/h2h')
    await page.goBack()
    await expect(page).toHaveURL('/contests/create')
    await expect(format).toBeHidden()
    await page.goForward()
    await expect(page).toHaveURL('/h2h')
    await page.goForward()
    await expect(page).toHaveURL('/markets')
  }
  // Two presses lead to the contest form at its second step, and the third to the choice of
  // format, still checked.
  await page.goBack()
  await page.goBack()
  await expect(format).toBeHidden()
  await page.goBack()
  await expect(format).toBeChecked()
  for (const before of ['/contests', '/groups', '/markets', '/portfolio']) {
    await page.goBack()
    await expect(page).toHaveURL(before)
  }
})

test('“View” on a toast closes the open ticket and shows the order, and a second press on “Portfolio” shows the portfolio', async ({
  page,
}) => {
  const { game, home, board } = await gameOnBoard()
  const player = await newPlayer({ cash: 100 })
  await buy(player, game, ['Winner', 'away'], 0.45, 4.5)
  await bid(game, 'Winner', 'away', 0.4)
  await openAs(page, player, board)
  await button(page, new RegExp(`^${home} to win at`)).click()
  const ticket = page.getByRole('dialog')
  await expect(ticket).toBeVisible()
  // Placed while the ticket is open. The “View” of the toast is then looked for inside the dialog,
  // so it has to be within reach there.
  await bid(game, 'Winner', 'home', 0.7)
  await button(ticket, 'View').click()
  await expect(page).toHaveURL(/\/portfolio\/order\/\d+$/)
  await expect(ticket).toBeHidden()
  await page.goBack()
  await expect(page).toHaveURL(board)
  // The first press brings back the order, the last page seen in this tab; the second goes to the
  // tab's first page, and the third stays there.
  for (const shown of [/\/portfolio\/order/, /\/portfolio$/, /\/portfolio$/]) {
    await tab(page, 'Portfolio').click()
    await expect(page).toHaveURL(shown)
  }
  await expect(visibleText(page, 'At stake').first()).toBeVisible()
  // Two presses reach the board, so the repeated press on the tab has added no entry of its own.
  for (const shown of [/\/portfolio\/order/, board]) {
    await page.goBack()
    await expect(page).toHaveURL(shown)
  }
})

test('“Back” from a tab returns to the page in another tab that a notification had opened', async ({
  page,
}) => {
  await page.setViewportSize({ width: 1440, height: 844 })
  const player = await newPlayer()
  const notification = {
    title: 'First',
    category: 'trading.fills',
    link: { pathname: '/contests/create' },
  }
  await control('/notifications', { player_id: player.player_id, ...notification }, 'POST')
  await openAs(page, player, '/notifications')
  await button(page, 'First. unread').click()
  const format = page.getByRole('radio', { name: /^Auction Squares/ })
  await format.click()
  await expect(format).toBeHidden()
  await page.getByRole('link', { name: 'Portfolio', exact: true }).first().click()
  await expect(page).toHaveURL('/portfolio')

  // The contest form was entered through a notification, not through its own tab, and still has to
  // return at the step where it was left.
  await page.goBack()
  await expect(page).toHaveURL('/contests/create')
  await expect(format).toBeHidden()
  await page.goBack()
  await expect(format).toBeChecked()
})

/** Visits the portfolio and the markets, and from there goes to the first step of signing up. */
async function signUp(page: Page) {
  const { player_id } = await newPlayer()
  // Turns the id into ten digits: 42 is padded to `0000042` and gives `5570000042`. Of a longer id
  // the last seven digits count.
  const phone = `557${player_id.padStart(7, '0').slice(-7)}`
  await page.goto('/portfolio')
  await tab(page, 'Markets').click()
  await button(page, 'Sign in').first().click()
  await button(page, 'Use a phone code instead').click()
  await page.getByLabel('Phone number').fill(phone)
  await button(page, 'Send code').click()
  // Once the field for the code shows, the code has been sent.
  await expect(page.getByLabel('5-digit code')).toBeVisible()
  await page.getByLabel('5-digit code').fill(await latestCode(phone))
  await expect(page.getByLabel('First name')).toBeVisible()
}

test('“Back” skips the forms for signing up, even after a reload', async ({ page }) => {
  await signUp(page)
  await page.reload()
  await expect(page.getByLabel('First name')).toBeVisible()
  // One press has to pass over the sign-in, the phone number and the code.
  await page.goBack()
  await expect(page).toHaveURL('/markets')
  await expect(tab(page, 'Markets')).toBeVisible()
})

test('after signing in, “Back” never returns to the same page, even if the form was reloaded', async ({
  page,
}) => {
  await page.goto('/portfolio')
  await tab(page, 'Markets').click()
  await button(page, 'Sign in').first().click()
  await expect(page).toHaveURL('/sign-in')
  await page.reload()
  await enterPassword(page, await newPlayer())
  await expect(page).toHaveURL('/markets')
  // The history held the portfolio, the markets and the form, and signing in led to the markets
  // again. One “Back” must reach the portfolio, not a second copy of the markets.
  await page.goBack()
  await expect(page).toHaveURL('/portfolio')
})

test('“Back” returns through the steps of signing up, and then skips the forms before them', async ({
  page,
}) => {
  await signUp(page)
  const first = page.getByLabel('First name')
  await first.fill('Ana')
  await page.getByLabel('Last name').fill('Reyes')
  await button(page, 'Continue').click()
  await page.getByLabel('Date of birth').fill('02281990')
  await button(page, 'Continue').click()
  await waitToRead(page.getByLabel('Email'))
  await page.goBack()
  // Eight digits were typed; the field shows them with slashes, and must do so again after the
  // return.
  await expect(page.getByLabel('Date of birth')).toHaveValue('02/28/1990')
  await page.goBack()
  await expect(first).toHaveValue('Ana')
  await page.goBack()
  await expect(page).toHaveURL('/markets')
  await expect(tab(page, 'Markets')).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('/portfolio')
})

test('after a forgotten password has been replaced, “Back” skips the forms for that', async ({
  page,
}) => {
  const { email } = await newPlayer()
  await page.goto('/markets')
  await button(page, 'Sign in').first().click()
  await page.getByLabel('Username, email or phone').fill(email)
  // Something is typed here so that the check at the end can tell an emptied password field from
  // one that was kept.
  await page.getByLabel('Password', { exact: true }).fill('a wrong one')
  await button(page, 'Forgot your password?').click()
  const send = button(page, 'Send me a code')
  await send.click()
  await waitToRead(page.getByLabel('New password', { exact: true }))
  // Goes back after the first code was sent, so the email must still be there to send another.
  // `latestCode` is read after the second sending, since a newer code may replace the earlier one.
  await page.goBack()
  await expect(page.getByLabel('Email or phone', { exact: true })).toHaveValue(email)
  await send.click()
  await expect(page.getByLabel('Code', { exact: true })).toBeVisible()
  await page.getByLabel('Code', { exact: true }).fill(await latestCode(email))
  await page.getByLabel('New password', { exact: true }).fill('my second one')
  await page.getByLabel('Confirm new password').fill('my second one')
  await button(page, 'Set new password').click()
  await expect(page).toHaveURL('/sign-in')
  await expect(page.getByLabel('Password', { exact: true })).toHaveValue('')
  await page.goBack()
  await expect(page).toHaveURL('/markets')
})

test('each tab shows its first page again after another player has signed in', async ({ page }) => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { outcomes } = await newGame()
  const order = { price: 0.4, amount: 10 }
  const orderId = await place(ann, outcomes[0]?.order_context_hash ?? '', order)
  // Leaves an order of the first player as the last page of the Portfolio tab. If the tab kept it,
  // the second player would land there instead of on an empty portfolio.
  await openAs(page, ann, `/portfolio/order/${orderId}`)
  await button(page, 'You').click()
  await page.getByText('Profile, password, verification, sign out').click()
  await page.getByTestId('account-sign-out').click()
  await button(page, 'Sign in').first().click()
  await enterPassword(page, ben)
  await expect(page.getByText('Signed in.').last()).toBeVisible()
  await tab(page, 'Portfolio').click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  await expect(page).toHaveURL('/portfolio')
})
