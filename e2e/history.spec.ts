import { type Browser, expect, type Locator, type Page, test } from '@playwright/test'
import { button, tab } from './locators'
import { enterPassword, latestCode, newPlayer, openAs, type TestPlayer } from './service'
import { Chance } from './wandering/random'

/** A failed test prints the steps that led to the failure. Set `HISTORY_STORY` to them to run them again. */
const { HISTORY_STEPS = '30', HISTORY_SEED = 'one', HISTORY_STORY } = process.env

/** Each run starts with these steps, because each of them has revealed a fault before. */
const PAST_FAILURES = [
  'Portfolio, an address, Back, Back',
  'Notifications, sign out, reload and Back, the sign-in form, sign in',
  'Challenges, sign out, sign in, a league, sign out, a league, Notifications, Back, Back, Forward',
]

/** Long enough for a machine whose cores are all busy. */
const PATIENCE_MS = 45_000
test.use({ actionTimeout: PATIENCE_MS, navigationTimeout: PATIENCE_MS })

const PAGES: Record<string, string> = {
  Markets: '/markets',
  Contests: '/contests',
  Portfolio: '/portfolio',
  Groups: '/groups',
  Challenges: '/h2h',
  Account: '/account',
  Notifications: '/notifications',
}

const TABS = ['markets', 'contests', 'portfolio']

const pathOf = (address: string) => address.split('?')[0]
const tabOf = (address: string) => TABS.find(name => address.split(/[/?]/)[1] === name)

type Visit = {
  address: string
  isFinished: boolean
  /** For each tab of the tab bar, the URL of its first page and of the last page that was opened in it. */
  tabs: Record<string, string[]>
  /** The key of this visit's entry in the browser's history. */
  entry?: string
  /**
   * How many URLs had been typed until this visit. Each of them reloads the app, and so does going back past
   * it.
   */
  loadCount: number
}

/**
 * A model of the browser's history. It tells which page must show after each step: “Back” leads to the page
 * before, but never to a closed sheet or to a finished page, such as the sign-in form.
 */
class HistoryModel {
  pages: Visit[] = [{ address: '/markets', isFinished: false, tabs: {}, loadCount: 0 }]
  at = 0
  loads = 0
  hasSheet = false
  isVisitor = false

  get page() {
    return this.pages[this.at] as Visit
  }
  get address() {
    return this.page.address
  }
  open(address: string) {
    if (pathOf(address) === pathOf(this.address)) return this.changeUrl(address)
    const { tabs, loadCount } = this.page
    this.pages.splice(this.at + 1, 99, { address, isFinished: false, tabs: { ...tabs }, loadCount })
    this.at += 1
    this.rememberInTab()
  }
  type(address: string) {
    this.open(address)
    this.loads += 1
    this.page.loadCount = this.loads
    this.reload()
  }
  /** Selecting another league changes the board's URL, but adds no visit. */
  changeUrl(address: string) {
    this.page.address = address
    this.rememberInTab()
  }
  rememberInTab() {
    const { address, tabs } = this.page
    const tab = tabOf(address)
    if (tab)
      tabs[tab] = pathOf(address) === `/${tab}` ? [address] : [tabs[tab]?.[0] ?? `/${tab}`, address]
  }
  /** A tab of the tab bar shows the page that was last open in it. Pressed again, it shows its first page. */
  openTab(tab: string) {
    const open = this.page.tabs[tab] ?? []
    const isOpen = tabOf(this.address) === tab
    this.open((isOpen ? open[0] : open.at(-1)) ?? `/${tab}`)
  }
  reload() {
    this.hasSheet = false
    this.forgetTabs()
  }
  /** Every tab shows its first page again. */
  forgetTabs() {
    for (const page of this.pages) page.tabs = {}
    this.rememberInTab()
  }
  /** After signing in, the page before the form shows again. */
  signIn() {
    this.isVisitor = false
    this.finish()
    if (!this.go(-1)) this.open('/markets')
  }
  /** The account page redirects signed-out visitors to the markets. */
  redirect() {
    this.finish()
    this.open('/markets')
  }
  finish() {
    for (const page of this.pages.slice(this.at)) page.isFinished = true
  }
  /** Goes back or forward. Returns whether there is anything to go to. */
  go(by: 1 | -1): boolean {
    if (this.hasSheet) {
      this.hasSheet = by > 0
      return !this.hasSheet
    }
    for (let at = this.at + by; this.pages[at]; at += by) {
      if (this.goTo(at)) return true
      const page = this.pages[at] as Visit
      page.isFinished ||= this.isSkipped(page)
    }
    return false
  }
  /** The account page redirects signed-out visitors, so “Back” and “Forward” skip it for them. */
  isSkipped({ address }: Visit) {
    return this.isVisitor && address === '/account'
  }
  goTo(at: number): boolean {
    const page = this.pages[at] as Visit
    if (page.isFinished || this.isSkipped(page) || page.address === this.address) return false
    const isLoaded = page.loadCount === this.page.loadCount
    this.at = at
    this.hasSheet = false
    if (isLoaded) this.rememberInTab()
    else this.forgetTabs()
    return true
  }
}

type Walk = { page: Page; player: TestPlayer; rule: HistoryModel }

/** Presses the last visible match, because the page or sheet on top comes last in the DOM. */
async function press(control: Locator) {
  await control.page().mouse.wheel(0, 0)
  await control.filter({ visible: true }).last().click()
}

const isPhone = (page: Page) => page.viewportSize()?.width === 390

const addressOf = (page: Page) => page.evaluate(() => location.pathname + location.search)

async function openFirst({ page, rule }: Walk, list: string, cards: Locator) {
  if (pathOf(rule.address) !== list) return
  await press(cards)
  await page.waitForURL(`**${list}/*`, { waitUntil: 'commit' })
  rule.open(await addressOf(page))
}

/**
 * Goes back only after `evaluate` has returned: going back may reload the page, which would make the call
 * fail.
 */
const goBack = (page: Page) => page.evaluate(() => void setTimeout(() => history.back()))

const STEPS: Record<string, (walk: Walk) => Promise<unknown>> = {
  'a game': walk =>
    openFirst(walk, '/markets', walk.page.getByRole('link', { name: /^View (game|market)$/ })),
  'a contest': async walk => {
    if (walk.rule.address !== '/contests' || walk.rule.isVisitor) return
    await press(walk.page.getByText('Discover', { exact: true }))
    await openFirst(walk, '/contests', walk.page.getByTestId(/^engagement-card/))
  },
  'a league': async ({ page, rule }) => {
    if (rule.address !== '/markets') return
    await press(button(page, 'Pro Football'))
    await expect.poll(() => addressOf(page)).not.toBe(rule.address)
    rule.changeUrl(await addressOf(page))
  },
  'a sheet': async ({ page, rule }) => {
    if (rule.address === '/sign-in') return
    await press(button(page, 'Send feedback'))
    rule.hasSheet = true
    rule.pages.splice(rule.at + 1)
  },
  'the arrow on the page': async ({ page, rule }) => {
    // The arrow of the first page after a reload leads to its parent page, not to the page before.
    if (rule.pages[0]?.loadCount !== rule.page.loadCount) return
    const arrow = page.getByLabel('Back', { exact: true }).filter({ visible: true }).last()
    if ((await arrow.isVisible()) && rule.go(-1)) await arrow.click()
  },
  Back: async ({ page, rule }) => rule.go(-1) && goBack(page),
  'Back twice': async ({ page, rule }) => {
    if (!rule.go(-1)) return
    await goBack(page)
    await page.waitForURL(({ pathname, search }) => pathname + search === rule.address, {
      waitUntil: 'commit',
    })
    if (rule.go(-1)) await goBack(page)
  },
  Forward: async ({ page, rule }) => {
    if (!rule.pages[rule.at + 1]) return
    rule.go(1)
    await page.evaluate(() => void setTimeout(() => history.forward()))
  },
  /** After a long press on “Back” or “Forward”, browsers let the player choose any page of the history. */
  'Back or Forward by several': async ({ page, rule }) => {
    const at = Math.floor(rule.pages.length / 2)
    const key = rule.pages[at]?.entry
    if (!key || !rule.goTo(at)) return
    await page.evaluate(key => void setTimeout(() => window.navigation.traverseTo(key)), key)
  },
  reload: async ({ page, rule }) => {
    rule.reload()
    await page.reload()
  },
  'an address': async ({ page, rule }) => {
    const address = ['/markets', '/contests', '/groups'][rule.pages.length % 3] as string
    if (address === pathOf(rule.address)) return
    rule.type(address)
    await page.goto(address)
  },
  'reload and Back': async ({ page, rule }) => {
    rule.reload()
    await page.reload({ waitUntil: 'commit' })
    if (!rule.go(-1)) return
    // Goes back at different moments while the app is loading.
    await page.waitForTimeout(150 * (1 + (rule.at % 4)))
    await goBack(page)
  },
  'the sign-in form': async ({ page, rule }) => {
    if (!rule.isVisitor || rule.address === '/sign-in') return
    await press(button(page, 'Sign in'))
    rule.open('/sign-in')
    await page.waitForURL('**/sign-in', { waitUntil: 'commit' })
  },
  'sign in': async walk => {
    await STEPS['the sign-in form']?.(walk)
    const { page, player, rule } = walk
    if (rule.address !== '/sign-in') return
    await enterPassword(page, player)
    rule.signIn()
  },
  'sign in by code': async walk => {
    await STEPS['the sign-in form']?.(walk)
    const { page, player, rule } = walk
    if (rule.address !== '/sign-in') return
    await button(page, 'Use a phone code instead').click()
    await page.getByLabel('Phone number').fill(player.phone)
    await button(page, 'Send code').click()
    await page.getByLabel('5-digit code').waitFor()
    await page.getByLabel('5-digit code').fill(await latestCode(player.phone))
    rule.signIn()
  },
  'sign out': async walk => {
    const { page, rule } = walk
    if (!rule.isVisitor) await STEPS.Account?.(walk)
    if (rule.address !== '/account') return
    await press(page.getByTestId('account-sign-out'))
    rule.isVisitor = true
    rule.forgetTabs()
    rule.redirect()
  },
}
for (const [name, address] of Object.entries(PAGES)) {
  STEPS[name] = async ({ page, rule }) => {
    if (rule.address === '/sign-in') return
    if (!isPhone(page)) {
      await press(page.getByRole('link', { name: new RegExp(`^${name}(,|$)`) }))
      rule.open(address)
      if (rule.isVisitor && name === 'Account') rule.redirect()
    } else if (tabOf(address)) {
      // Other pages have no tab bar.
      if (!tabOf(rule.address)) return
      await press(tab(page, name))
      rule.openTab(name.toLowerCase())
    } else if (!rule.isVisitor) {
      await press(button(page, /^You/))
      await press(button(page.getByRole('dialog'), new RegExp(`^${name}`)))
      rule.pages.splice(rule.at + 1)
      rule.open(address)
    }
  }
}

/**
 * Returns the URL, the title, and whether a sheet is open. If the page's title contains the expected one,
 * returns the latter, so that both compare as equal.
 */
const readPage = (page: Page, title: string) =>
  page
    .evaluate(title => {
      const isThere = document.title.includes(title)
      const sheet = document.querySelector('dialog:modal:not([inert])')
      return [location.pathname + location.search, isThere ? title : document.title, !!sheet]
    }, title)
    // The page is being reloaded.
    .catch(() => undefined)

/** Steps that are possible on only one page are chosen more often. */
const weigh = (step: string) => (/^(a|the|sign) /.test(step) ? 2 : 1)

/** Steps that are possible while a sheet is open. Before any other step, the sheet is closed. */
const WITH_SHEET = /Back|Forward|reload|address/

/** Runs the steps in a new page. Returns the first step after which the wrong page shows, if any. */
async function runSteps(browser: Browser, width: number, story: string[], patience = PATIENCE_MS) {
  const page = await browser.newPage({ viewport: { width, height: 900 } })
  const walk = { page, player: await newPlayer(), rule: new HistoryModel() }
  const { rule } = walk
  await openAs(page, walk.player)
  try {
    for (const [place, step] of story.entries()) {
      if (rule.hasSheet && !WITH_SHEET.test(step)) {
        await page.keyboard.press('Escape')
        await expect(page.getByRole('dialog')).toBeHidden()
        rule.hasSheet = false
      }
      const told = `${story.slice(0, place + 1).join(', ')}\n`
      try {
        await STEPS[step]?.(walk)
        const title = Object.keys(PAGES).find(name => PAGES[name] === rule.address) ?? ''
        const must = [rule.address, title, rule.hasSheet]
        await expect
          .poll(() => readPage(page, title), { timeout: patience, intervals: [30] })
          .toEqual(must)
        const entry = await page
          .evaluate(() => window.navigation.currentEntry?.key)
          .catch(() => undefined)
        if (!rule.hasSheet) rule.page.entry = entry
      } catch (error) {
        return { place, told: told + error }
      }
    }
  } finally {
    await page.close()
  }
}

for (const width of [390, 1440]) {
  test(`at ${width} px “Back” returns to the page before, after any sequence of steps`, async ({
    browser,
  }) => {
    const chance = new Chance(HISTORY_SEED)
    const names = Object.keys(STEPS)
    const steps = Array.from({ length: Number(HISTORY_STEPS) }, () => chance.pick(names, weigh))
    let story = HISTORY_STORY?.split(', ') ?? [...PAST_FAILURES.join(', ').split(', '), ...steps]
    const first = await runSteps(browser, width, story)
    // Leave out steps as long as the rest still fails: a short sequence is easier to understand.
    let shortest = first
    const end = Date.now() + 90_000
    for (let size = story.length; shortest && size >= 1; size = Math.floor(size / 2)) {
      story = story.slice(0, shortest.place + 1)
      for (let start = 0; start < story.length - 1 && Date.now() < end; ) {
        const shorter = [...story.slice(0, start), ...story.slice(start + size)]
        const again = await runSteps(browser, width, shorter, 10_000)
        if (again) [story, shortest] = [shorter.slice(0, again.place + 1), again]
        else start += size
      }
    }
    expect(first && [first.told, shortest?.told]).toBeUndefined()
  })
}
