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
const MAX_WAIT_MS = 45_000
test.use({ actionTimeout: MAX_WAIT_MS, navigationTimeout: MAX_WAIT_MS })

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

const pathOf = (url: string) => url.split('?')[0]
const tabOf = (url: string) => TABS.find(name => url.split(/[/?]/)[1] === name)

type Visit = {
  url: string
  isFinished: boolean
  /** For each tab of the tab bar, the URL of its first page and of the last page that was opened in it. */
  tabs: Record<string, string[]>
  /** The key of this visit's entry in the browser's history. */
  entry?: string
  /**
   * The number of the page load to which this visit belongs. Each typed URL loads the app again, and so
   * does going back to a visit from before that.
   */
  loadCount: number
}

/**
 * A model of the browser's history. It tells which page must show after each step: “Back” leads to the page
 * before, but never to a closed sheet or to a finished page, such as the sign-in form.
 */
class HistoryModel {
  pages: Visit[] = [{ url: '/markets', isFinished: false, tabs: {}, loadCount: 0 }]
  at = 0
  loads = 0
  hasSheet = false
  isVisitor = false

  get page() {
    return this.pages[this.at] as Visit
  }
  get url() {
    return this.page.url
  }
  open(url: string) {
    if (pathOf(url) === pathOf(this.url)) return this.changeUrl(url)
    const { tabs, loadCount } = this.page
    this.pages.splice(this.at + 1, 99, { url, isFinished: false, tabs: { ...tabs }, loadCount })
    this.at += 1
    this.rememberInTab()
  }
  type(url: string) {
    this.open(url)
    this.loads += 1
    this.page.loadCount = this.loads
    this.reload()
  }
  /** Selecting another league changes the board's URL, but adds no visit. */
  changeUrl(url: string) {
    this.page.url = url
    this.rememberInTab()
  }
  rememberInTab() {
    const { url, tabs } = this.page
    const tab = tabOf(url)
    if (tab) tabs[tab] = pathOf(url) === `/${tab}` ? [url] : [tabs[tab]?.[0] ?? `/${tab}`, url]
  }
  /** A tab of the tab bar shows the page that was last open in it. Pressed again, it shows its first page. */
  openTab(tab: string) {
    const open = this.page.tabs[tab] ?? []
    const isOpen = tabOf(this.url) === tab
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
  isSkipped({ url }: Visit) {
    return this.isVisitor && url === '/account'
  }
  goTo(at: number): boolean {
    const page = this.pages[at] as Visit
    if (page.isFinished || this.isSkipped(page) || page.url === this.url) return false
    const isLoaded = page.loadCount === this.page.loadCount
    this.at = at
    this.hasSheet = false
    if (isLoaded) this.rememberInTab()
    else this.forgetTabs()
    return true
  }
}

type StepContext = { page: Page; player: TestPlayer; model: HistoryModel }

/** Presses the last visible match, because the page or sheet on top comes last in the DOM. */
async function press(control: Locator) {
  await control.filter({ visible: true }).last().click()
}

const isPhone = (page: Page) => page.viewportSize()?.width === 390

const urlOf = (page: Page) => page.evaluate(() => location.pathname + location.search)

async function openFirst({ page, model }: StepContext, list: string, cards: Locator) {
  if (pathOf(model.url) !== list) return
  await press(cards)
  await page.waitForURL(`**${list}/*`, { waitUntil: 'commit' })
  model.open(await urlOf(page))
}

/**
 * Goes back only after `evaluate` has returned: going back may reload the page, which would make the call
 * fail.
 */
const goBack = (page: Page) => page.evaluate(() => void setTimeout(() => history.back()))

const STEPS: Record<string, (context: StepContext) => Promise<unknown>> = {
  'a game': context =>
    openFirst(
      context,
      '/markets',
      context.page.getByRole('link', { name: /^View (game|market)$/ }),
    ),
  'a contest': async context => {
    if (context.model.url !== '/contests' || context.model.isVisitor) return
    await press(context.page.getByText('Discover', { exact: true }))
    await openFirst(context, '/contests', context.page.getByTestId(/^engagement-card/))
  },
  'a league': async ({ page, model }) => {
    if (model.url !== '/markets') return
    await press(button(page, 'Pro Football'))
    await expect.poll(() => urlOf(page)).not.toBe(model.url)
    model.changeUrl(await urlOf(page))
  },
  'a sheet': async ({ page, model }) => {
    if (model.url === '/sign-in') return
    await press(button(page, 'Send feedback'))
    model.hasSheet = true
    model.pages.splice(model.at + 1)
  },
  'the arrow on the page': async ({ page, model }) => {
    // The arrow of the first page after a reload leads to its parent page, not to the page before.
    if (model.pages[0]?.loadCount !== model.page.loadCount) return
    const arrow = page.getByLabel('Back', { exact: true }).filter({ visible: true }).last()
    if ((await arrow.isVisible()) && model.go(-1)) await arrow.click()
  },
  Back: async ({ page, model }) => model.go(-1) && goBack(page),
  'Back twice': async ({ page, model }) => {
    if (!model.go(-1)) return
    await goBack(page)
    await page.waitForURL(({ pathname, search }) => pathname + search === model.url, {
      waitUntil: 'commit',
    })
    if (model.go(-1)) await goBack(page)
  },
  Forward: async ({ page, model }) => {
    if (!model.pages[model.at + 1]) return
    model.go(1)
    await page.evaluate(() => void setTimeout(() => history.forward()))
  },
  /** After a long press on “Back” or “Forward”, browsers let the player choose any page of the history. */
  'Back or Forward by several': async ({ page, model }) => {
    const at = Math.floor(model.pages.length / 2)
    const key = model.pages[at]?.entry
    if (!key || !model.goTo(at)) return
    await page.evaluate(key => void setTimeout(() => window.navigation.traverseTo(key)), key)
  },
  reload: async ({ page, model }) => {
    model.reload()
    await page.reload()
  },
  'an address': async ({ page, model }) => {
    const url = ['/markets', '/contests', '/groups'][model.pages.length % 3] as string
    if (url === pathOf(model.url)) return
    model.type(url)
    await page.goto(url)
  },
  'reload and Back': async ({ page, model }) => {
    model.reload()
    await page.reload({ waitUntil: 'commit' })
    if (!model.go(-1)) return
    // Goes back at different moments while the app is loading.
    await page.waitForTimeout(150 * (1 + (model.at % 4)))
    await goBack(page)
  },
  'the sign-in form': async ({ page, model }) => {
    if (!model.isVisitor || model.url === '/sign-in') return
    await press(button(page, 'Sign in'))
    model.open('/sign-in')
    await page.waitForURL('**/sign-in', { waitUntil: 'commit' })
  },
  'sign in': async context => {
    await STEPS['the sign-in form']?.(context)
    const { page, player, model } = context
    if (model.url !== '/sign-in') return
    await enterPassword(page, player)
    model.signIn()
  },
  'sign in by code': async context => {
    await STEPS['the sign-in form']?.(context)
    const { page, player, model } = context
    if (model.url !== '/sign-in') return
    await button(page, 'Use a phone code instead').click()
    await page.getByLabel('Phone number').fill(player.phone)
    await button(page, 'Send code').click()
    await page.getByLabel('5-digit code').waitFor()
    await page.getByLabel('5-digit code').fill(await latestCode(player.phone))
    model.signIn()
  },
  'sign out': async context => {
    const { page, model } = context
    if (!model.isVisitor) await STEPS.Account?.(context)
    if (model.url !== '/account') return
    await press(page.getByTestId('account-sign-out'))
    model.isVisitor = true
    model.forgetTabs()
    model.redirect()
  },
}
for (const [name, url] of Object.entries(PAGES)) {
  STEPS[name] = async ({ page, model }) => {
    if (model.url === '/sign-in') return
    if (!isPhone(page)) {
      await press(page.getByRole('link', { name: new RegExp(`^${name}(,|$)`) }))
      model.open(url)
      if (model.isVisitor && name === 'Account') model.redirect()
    } else if (tabOf(url)) {
      // Other pages have no tab bar.
      if (!tabOf(model.url)) return
      await press(tab(page, name))
      model.openTab(name.toLowerCase())
    } else if (!model.isVisitor) {
      await press(button(page, /^You/))
      await press(button(page.getByRole('dialog'), new RegExp(`^${name}`)))
      model.pages.splice(model.at + 1)
      model.open(url)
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
      const hasTitle = document.title.includes(title)
      const sheet = document.querySelector('dialog:modal:not([inert])')
      return [location.pathname + location.search, hasTitle ? title : document.title, !!sheet]
    }, title)
    // The page is being reloaded.
    .catch(() => undefined)

/** Steps that are possible on only one page are chosen more often. */
const weigh = (step: string) => (/^(a|the|sign) /.test(step) ? 2 : 1)

/** Steps that are possible while a sheet is open. Before any other step, the sheet is closed. */
const WITH_SHEET = /Back|Forward|reload|address/

/** Runs the steps in a new page. Returns the first step after which the wrong page shows, if any. */
async function runSteps(browser: Browser, width: number, story: string[], timeoutMs = MAX_WAIT_MS) {
  const page = await browser.newPage({ viewport: { width, height: 900 } })
  const context = { page, player: await newPlayer(), model: new HistoryModel() }
  const { model } = context
  await openAs(page, context.player)
  try {
    for (const [index, step] of story.entries()) {
      if (model.hasSheet && !WITH_SHEET.test(step)) {
        await page.keyboard.press('Escape')
        await expect(page.getByRole('dialog')).toBeHidden()
        model.hasSheet = false
      }
      const report = `${story.slice(0, index + 1).join(', ')}\n`
      try {
        await STEPS[step]?.(context)
        const title = Object.keys(PAGES).find(name => PAGES[name] === model.url) ?? ''
        const expected = [model.url, title, model.hasSheet]
        await expect
          .poll(() => readPage(page, title), { timeout: timeoutMs, intervals: [30] })
          .toEqual(expected)
        const entry = await page
          .evaluate(() => window.navigation.currentEntry?.key)
          .catch(() => undefined)
        if (!model.hasSheet) model.page.entry = entry
      } catch (error) {
        return { index, report: report + error }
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
      story = story.slice(0, shortest.index + 1)
      for (let start = 0; start < story.length - 1 && Date.now() < end; ) {
        const shorter = [...story.slice(0, start), ...story.slice(start + size)]
        const failure = await runSteps(browser, width, shorter, 10_000)
        if (failure) [story, shortest] = [shorter.slice(0, failure.index + 1), failure]
        else start += size
      }
    }
    expect(first && [first.report, shortest?.report]).toBeUndefined()
  })
}
