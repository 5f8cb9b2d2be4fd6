import type { Browser, BrowserContext, Page } from '@playwright/test'
import type { TestPlayer } from '../controls'
import { openAs } from '../service'
import { APP } from '../sites'
import { checkBack, historyPosition } from './checkBack'
import { type Checks, watchPage } from './checks'
import { findStale, findWrongBalance } from './compare'
import { delayReadsAfterWrites, delayWriteResponses, failRequests } from './faults'
import { textFor } from './fieldTexts'
import { chooseGoal, controlsTowards, type Goal, SIGN_IN_GOAL } from './goals'
import type { Chance } from './random'
import { ABOUT_AMOUNTS } from './refusals'
import { type PathValues, randomUrl } from './urls'
import { type Control, readPage, type VisiblePage } from './visiblePage'
import { type WriteCounts, Writes } from './writes'

/** How often each kind of control was pressed in the whole run. Players prefer those that were pressed rarely. */
export type PressCounts = Map<string, number>

type OtherAction = { weight: number; description: string; act: (page: Page) => Promise<unknown> }

export type Traits = {
  name: string
  account: TestPlayer
  isSignedIn?: boolean
  width: number
  /** Whether the player never rotates the screen. */
  keepsOrientation?: boolean
  colorScheme: 'light' | 'dark'
}

/**
 * The labels of controls that close a sheet or leave a page. Players use them when nothing leads to their
 * goal.
 */
const WAYS_OUT = /^(Close|Not now|Cancel|Dismiss|Back|Done|Got it|Skip)\b/

const MAX_FAILURES = 6

/** Long enough for a page to refetch its data after a refusal. */
const REFETCH_MS = 2_000

/**
 * How often a refused press is repeated. A price may change at the very moment of
 * one press, but not of every press.
 */
const MAX_TRIES = 3

/** Long enough for a machine whose cores are all busy. */
const MAX_STEP_MS = 60_000

/** A simulated player, who presses controls at random, mostly those that lead to their current goal. */
export class Wanderer {
  readonly steps: string[] = []
  stepCount = 0
  private context!: BrowserContext
  page!: Page
  private goal: Goal
  /** The number of steps since a control last led closer to the goal. */
  private stepsWithoutProgress = 0
  /** How often the goal had been reached when the player chose it. */
  private countAtStart = 0
  private writes: Writes
  private lastField = ''
  private failures = 0
  private isWatching = false
  private faults: { until: number; end: () => Promise<unknown> }[] = []

  constructor(
    readonly traits: Traits,
    private chance: Chance,
    private pressCounts: PressCounts,
    private names: () => PathValues,
    private origin: string,
    private checks: Checks,
    private isFaulty: boolean,
    private writeCounts: WriteCounts,
  ) {
    this.writes = new Writes((rule, details) => void this.report(rule, details), writeCounts)
    this.goal = traits.isSignedIn ? chooseGoal(chance, writeCounts) : SIGN_IN_GOAL
  }

  async openApp(browser: Browser) {
    const { width, colorScheme, account, isSignedIn } = this.traits
    this.context = await browser.newContext({
      baseURL: APP,
      viewport: { width, height: width < 600 ? 844 : 900 },
      colorScheme,
      geolocation: { latitude: 39.74, longitude: -104.99 },
      permissions: ['geolocation'],
    })
    this.context.setDefaultTimeout(MAX_STEP_MS)
    await this.writes.watch(this.context)
    this.context.on('page', page =>
      watchPage(page, (rule, details) => this.report(rule, details, page)),
    )
    this.page = await this.context.newPage()
    const url = randomUrl(this.chance, this.names())
    this.log(`arrives at ${url}, ${width} px wide, ${colorScheme}`)
    if (isSignedIn) await openAs(this.page, account, url)
    else await this.page.goto(url)
  }

  async closeApp() {
    await this.context.close()
  }

  log(step: string) {
    const { pathname, search } = new URL(this.page?.url() || APP)
    this.steps.push(`${new Date().toISOString().slice(11, 21)} ${pathname}${search}: ${step}`)
  }

  async report(rule: string, details: string, page = this.page) {
    const { pathname, search } = new URL(page.url().startsWith('http') ? page.url() : APP)
    await this.checks.report(page, {
      rule,
      details,
      player: `${this.traits.name} (${this.traits.width} px)`,
      path: pathname + search,
      steps: this.steps.slice(-25),
    })
  }

  /** Does one thing, and then checks the page. */
  async step() {
    this.stepCount++
    try {
      await this.doSomething()
      this.writes.checkText(await this.checks.checkPage(this))
      if (!this.isFaulty) await this.retryRefused()
      this.failures = 0
    } catch (error) {
      // The page closed during a check, or was too slow. If it happens twice, the player opens another one.
      if (++this.failures > MAX_FAILURES) throw error
      this.log(`couldn’t finish a step: ${String(error).split('\n', 1)[0]}`)
      if (this.failures > 1) await this.startElsewhere().catch(() => undefined)
    }
  }

  /**
   * If the last write was refused, presses the same control again. The first refusal may be due to a change
   * that the page didn't know yet. By now it has refetched its data, so what it still offers must be
   * possible.
   */
  private async retryRefused() {
    const refused = this.writes.takeRefused()
    if (!refused) return
    const { name, endpoint, reason } = refused
    this.log(`(${endpoint} was refused after “${name}”: ${reason})`)
    for (let tries = 0; tries < MAX_TRIES; tries++) {
      await this.page.waitForTimeout(REFETCH_MS)
      const { controls } = await readPage(this.page)
      const hasTyped = controls.some(({ isField, name }) => isField && name === this.lastField)
      if (hasTyped && ABOUT_AMOUNTS.test(reason)) return
      const control = controls.find(each => each.name === name)
      if (!control) return
      await (name.startsWith('Swipe') ? this.swipe(control) : this.click(control))
      await this.page.waitForTimeout(REFETCH_MS)
      if (this.writes.takeRefused()?.reason !== reason) return
    }
    await this.report(
      'A page doesn’t keep offering what the service refuses',
      `“${name}” is refused again and again: ${reason}`,
    )
  }

  private click({ role, name, x, y }: Control) {
    this.log(`presses ${role} “${name}” again`)
    return this.page.mouse.click(x, y)
  }

  private async doSomething() {
    await this.endFaults(Date.now())
    if (this.isFaulty && this.chance.happens(0.06)) await this.startFault()
    if (this.chance.happens(0.08)) {
      const action = this.chance.pick(this.otherActions(), ({ weight }) => weight)
      this.log(action.description)
      await action.act(this.page)
    } else {
      await this.pressControl(await readPage(this.page))
    }
    await this.pause(this.chance.happens(0.3) ? 1_200 : 350)
  }

  /** Ends all faults, and presses nothing more. Half of the time the player opens a new page, to watch it. */
  async rest() {
    await this.endFaults(Number.POSITIVE_INFINITY)
    await this.context.setOffline(false)
    this.isWatching = this.chance.happens(0.5)
    if (this.isWatching) await this.startElsewhere()
    this.log('watches')
  }

  /** Compares the page with the service, while nothing changes there. */
  async compare(comparesAllPages: boolean) {
    const wrong = await findWrongBalance(this.page, this.origin, this.traits.account)
    const stale = await findStale(this.page, this.isWatching, comparesAllPages)
    for (const details of [...wrong, ...stale.slice(0, 5)])
      await this.report('An open page shows the current data of the service', details)
  }

  startElsewhere = async (form?: string) => {
    await this.context.setOffline(false)
    const url = randomUrl(this.chance, this.names(), form)
    this.log(`opens ${url}`)
    await this.page.goto(url)
  }

  private pause = (ms: number) => this.page.waitForTimeout(ms * (0.5 + this.chance.next()))

  private async pressControl(visiblePage: VisiblePage) {
    const isGoalReached = this.goalCount() > this.countAtStart
    if (this.chance.happens(isGoalReached ? 0.5 : 0.03)) return this.changeGoal()
    const { controls } = visiblePage
    const path = new URL(this.page.url()).pathname
    const towardsGoal = controlsTowards(this.goal, controls, path, this.chance)
    const preferred =
      towardsGoal.length > 0 ? towardsGoal : controls.filter(({ name }) => WAYS_OUT.test(name))
    this.stepsWithoutProgress = towardsGoal.length > 0 ? 0 : this.stepsWithoutProgress + 1
    // The control that leads on may still be loading.
    if (this.stepsWithoutProgress === 1 || this.stepsWithoutProgress === 2) return this.pause(1_000)
    if (this.stepsWithoutProgress > 6) return this.changeGoal()
    const choice = preferred.length > 0 && this.chance.happens(0.88) ? preferred : controls
    if (choice.length === 0 || this.chance.happens(this.stepsWithoutProgress > 0 ? 0.7 : 0.15))
      return this.scroll()
    const control = this.chooseRarelyPressed(choice)
    this.count(control)
    if (control.isField) return this.type(control)
    if (control.name.startsWith('Swipe')) return this.swipe(control)
    await this.press(control)
  }

  private goalCount = () => this.writeCounts.get(this.goal.countedAs ?? '') ?? 0

  private async changeGoal() {
    this.stepsWithoutProgress = 0
    this.goal = chooseGoal(this.chance, this.writeCounts)
    this.countAtStart = this.goalCount()
    this.log(`now wants ${this.goal.description}`)
    const { startPath } = this.goal
    if (startPath && this.chance.happens(0.85)) await this.startElsewhere(startPath)
  }

  /**
   * Chooses a control, preferably one that was pressed rarely. Controls that look alike share one chance,
   * otherwise the many prices of a board would outweigh everything else.
   */
  private chooseRarelyPressed(controls: Control[]): Control {
    const lookOf = ({ classes, role }: Control) => role + classes
    const rarityOf = (key: string) => 1 / (1 + (this.pressCounts.get(key) ?? 0))
    const kinds = [...new Set(controls.map(lookOf))]
    const kind = this.chance.pick(kinds, look => rarityOf(this.keyOnPage(look)))
    const group = controls.filter(control => lookOf(control) === kind)
    return this.chance.pick(group, control => rarityOf(this.controlKey(control)))
  }

  private keyOnPage = (key: string) =>
    `${new URL(this.page.url()).pathname.replace(/[^/]*(\d|%|:)[^/]*/g, '*')} ${key}`

  private controlKey = ({ role, name }: Control) =>
    this.keyOnPage(`${role} ${name.replace(/\d+/g, '#')}`)

  private count(control: Control) {
    for (const key of [this.keyOnPage(control.role + control.classes), this.controlKey(control)]) {
      this.pressCounts.set(key, (this.pressCounts.get(key) ?? 0) + 1)
    }
  }

  private async press(control: Control) {
    const { role, name, x, y } = control
    const from = await historyPosition(this.page)
    const pressesTwice = this.chance.happens(0.15)
    const gap = this.chance.between(20, 300)
    this.log(`presses ${role} “${name}”${pressesTwice ? `, and there again after ${gap} ms` : ''}`)
    await this.page.mouse.click(x, y)
    if (pressesTwice) {
      await this.page.waitForTimeout(gap)
      await this.page.mouse.click(x, y)
    } else if (this.chance.happens(0.3)) {
      await this.pause(700)
      const wrong = await checkBack(this.page, control, from)
      if (wrong)
        await this.report(
          '“Back” returns to the page before, and a second press on a tab shows its first page',
          wrong,
        )
    }
  }

  /** Swipes a control, as those that spend money require. */
  private async swipe({ name, x, y, width }: Control) {
    this.log(`swipes “${name}”`)
    await this.page.mouse.move(x - width / 2 + 25, y)
    await this.page.mouse.down()
    await this.page.mouse.move(x, y, { steps: 4 })
    await this.page.mouse.move(x + width / 2, y, { steps: 4 })
    await this.page.mouse.up()
  }

  private async type({ name, x, y }: Control) {
    const text = textFor(name, this.traits.account, this.chance)
    const pressesEnter = this.chance.happens(0.3)
    this.lastField = name
    this.log(
      `types “${text.slice(0, 30)}” into “${name}”${pressesEnter ? ' and presses Enter' : ''}`,
    )
    await this.page.mouse.click(x, y)
    await this.page.keyboard.press('Control+A')
    await this.page.keyboard.insertText(text)
    if (pressesEnter) await this.page.keyboard.press('Enter')
  }

  private async scroll() {
    const { width, height } = this.page.viewportSize() ?? { width: 390, height: 844 }
    const down = this.chance.pick([500, 500, 500, 500, -600, 3_000])
    this.log(`scrolls by ${down}`)
    await this.page.mouse.move(width * (0.2 + 0.6 * this.chance.next()), height / 2)
    await this.page.mouse.wheel(0, down)
  }

  private otherActions = (): OtherAction[] => [
    { weight: 6, description: 'goes back', act: page => this.goBack(page) },
    { weight: 2, description: 'goes forward', act: page => page.evaluate(() => history.forward()) },
    { weight: 3, description: 'reloads', act: () => this.reload() },
    { weight: 2, description: 'goes offline for seconds', act: () => this.goOffline() },
    {
      weight: this.traits.keepsOrientation ? 0 : 2,
      description: 'rotates the screen',
      act: page => this.rotateScreen(page),
    },
    { weight: 2, description: 'opens another page in a second tab', act: () => this.openTab() },
    { weight: 1, description: 'opens another URL', act: () => this.startElsewhere() },
    { weight: 3, description: 'presses Tab', act: page => page.keyboard.press('Tab') },
    { weight: 1, description: 'presses Escape', act: page => page.keyboard.press('Escape') },
  ]

  private async reload() {
    await this.context.setOffline(false)
    await this.page.reload()
  }

  /** Goes back, but not out of the app. */
  private async goBack(page: Page) {
    const isFirst = await page.evaluate(() => history.length < 3)
    if (!isFirst) await page.evaluate(() => history.back())
    await this.pause(200)
    if (!page.url().startsWith(APP) || page.url().endsWith('.json')) await this.startElsewhere()
  }

  private async goOffline() {
    await this.context.setOffline(true)
    const end = () => this.context.setOffline(false)
    this.faults.push({ until: Date.now() + this.chance.between(1_000, 5_000), end })
  }

  private async rotateScreen(page: Page) {
    const { width, height } = page.viewportSize() ?? { width: 390, height: 844 }
    // No phone is smaller than this in either direction.
    await page.setViewportSize({ width: Math.max(360, height), height: Math.max(360, width) })
  }

  /** Opens a second browser tab and continues there. If there are two already, closes the current one. */
  private async openTab() {
    if (this.context.pages().length > 1) await this.page.close()
    else {
      this.page = await this.context.newPage()
      return this.startElsewhere()
    }
    this.page = this.context.pages()[0] ?? (await this.context.newPage())
  }

  private async startFault() {
    const createFault = this.chance.pick([failRequests, delayWriteResponses, delayReadsAfterWrites])
    const fault = await createFault(
      this.context,
      this.origin,
      this.chance,
      this.writes.recordResponse,
    )
    this.log(`(${fault.description})`)
    this.faults.push({ until: Date.now() + 15_000, end: fault.end })
  }

  private async endFaults(now: number) {
    const ended = this.faults.filter(({ until }) => until <= now)
    this.faults = this.faults.filter(({ until }) => until > now)
    for (const { end } of ended) await end()
  }
}
