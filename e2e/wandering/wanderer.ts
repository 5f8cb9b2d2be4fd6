import type { Browser, BrowserContext, Page } from '@playwright/test'
import type { TestPlayer } from '../controls'
import { openAs } from '../service'
import { APP } from '../sites'
import { type Checks, watchPage } from './checks'
import { answerLate, breakCalls, readLate } from './faults'
import { type Intention, nextFor, nextIntention, SIGNING_IN } from './intentions'
import type { Chance } from './random'
import { ABOUT_AMOUNTS } from './refusals'
import { type Names, somePlace } from './roads'
import { type Control, look, type Sight } from './sight'
import { findStale, findWrongBalance } from './truth'
import { textFor } from './typing'
import { standOf, tryWays } from './ways'
import { type Moved, Writes } from './writes'

/** How often each kind of control was pressed in the whole run. Players prefer those that were pressed rarely. */
export type Pressed = Map<string, number>

type Manner = { weight: number; told: string; act: (page: Page) => Promise<unknown> }

export type Traits = {
  name: string
  account: TestPlayer
  isSignedIn?: boolean
  width: number
  /** Whether the player never rotates the screen. */
  isUpright?: boolean
  colorScheme: 'light' | 'dark'
}

/**
 * The labels of controls that close a sheet or leave a page. Players use them when nothing leads to their
 * goal.
 */
const WAYS_OUT = /^(Close|Not now|Cancel|Dismiss|Back|Done|Got it|Skip)\b/

const MOST_STUMBLES = 6

/** Long enough for a page to refetch its data after a refusal. */
const READING_ANEW_MS = 2_000

/** A price may change at the very moment of a press, but not every time. */
const MOST_TRIES = 3

/** Long enough for a machine whose cores are all busy. */
const LONGEST_STEP_MS = 60_000

/** A simulated player, who presses controls at random, mostly those that lead to their current goal. */
export class Wanderer {
  readonly steps: string[] = []
  stepCount = 0
  private context!: BrowserContext
  page!: Page
  private intention: Intention
  /** The number of steps since a control last led closer to the goal. */
  private lost = 0
  /** How often the goal had been reached when the player chose it. */
  private doneBefore = 0
  private writes: Writes
  private typedInto = ''
  private stumbles = 0
  private isWatching = false
  private faults: { until: number; mend: () => Promise<unknown> }[] = []

  constructor(
    readonly traits: Traits,
    private chance: Chance,
    private pressed: Pressed,
    private names: () => Names,
    private origin: string,
    private checks: Checks,
    private isFaulty: boolean,
    private moved: Moved,
  ) {
    this.writes = new Writes((promise, what) => void this.blame(promise, what), moved)
    this.intention = traits.isSignedIn ? nextIntention(chance, moved) : SIGNING_IN
  }

  async arrive(browser: Browser) {
    const { width, colorScheme, account, isSignedIn } = this.traits
    this.context = await browser.newContext({
      baseURL: APP,
      viewport: { width, height: width < 600 ? 844 : 900 },
      colorScheme,
      geolocation: { latitude: 39.74, longitude: -104.99 },
      permissions: ['geolocation'],
    })
    this.context.setDefaultTimeout(LONGEST_STEP_MS)
    await this.writes.watch(this.context)
    this.context.on('page', page =>
      watchPage(page, (promise, what) => this.blame(promise, what, page)),
    )
    this.page = await this.context.newPage()
    const place = somePlace(this.chance, this.names())
    this.tell(`arrives at ${place}, ${width} px wide, ${colorScheme}`)
    if (isSignedIn) await openAs(this.page, account, place)
    else await this.page.goto(place)
  }

  async leave() {
    await this.context.close()
  }

  tell(step: string) {
    const { pathname, search } = new URL(this.page?.url() || APP)
    this.steps.push(`${new Date().toISOString().slice(11, 21)} ${pathname}${search}: ${step}`)
  }

  async blame(promise: string, what: string, page = this.page) {
    const { pathname, search } = new URL(page.url().startsWith('http') ? page.url() : APP)
    await this.checks.blame(page, {
      promise,
      what,
      who: `${this.traits.name} (${this.traits.width} px)`,
      path: pathname + search,
      steps: this.steps.slice(-25),
    })
  }

  /** Does one thing, and then checks the page. */
  async step() {
    this.stepCount++
    try {
      await this.doSomething()
      this.writes.read(await this.checks.look(this))
      if (!this.isFaulty) await this.insist()
      this.stumbles = 0
    } catch (error) {
      // The page closed during a check, or was too slow. If it happens twice, the player opens another one.
      if (++this.stumbles > MOST_STUMBLES) throw error
      this.tell(`couldn’t finish a step: ${String(error).split('\n', 1)[0]}`)
      if (this.stumbles > 1) await this.startElsewhere().catch(() => undefined)
    }
  }

  /**
   * If the last write was refused, presses the same control again. The first refusal may be due to a change
   * that the page didn't know yet. By now it has refetched its data, so what it still offers must be
   * possible.
   */
  private async insist() {
    const refused = this.writes.takeRefused()
    if (!refused) return
    const { name, call, said } = refused
    this.tell(`(${call} was refused after “${name}”: ${said})`)
    for (let tries = 0; tries < MOST_TRIES; tries++) {
      await this.page.waitForTimeout(READING_ANEW_MS)
      const { controls } = await look(this.page)
      const hasTyped = controls.some(({ isField, name }) => isField && name === this.typedInto)
      if (hasTyped && ABOUT_AMOUNTS.test(said)) return
      const control = controls.find(each => each.name === name)
      if (!control) return
      await (name.startsWith('Swipe') ? this.swipe(control) : this.click(control))
      await this.page.waitForTimeout(READING_ANEW_MS)
      if (this.writes.takeRefused()?.said !== said) return
    }
    await this.blame(
      'A page doesn’t keep offering what the service refuses',
      `“${name}” is refused again and again: ${said}`,
    )
  }

  private click({ role, name, x, y }: Control) {
    this.tell(`presses ${role} “${name}” again`)
    return this.page.mouse.click(x, y)
  }

  private async doSomething() {
    await this.mendFaults(Date.now())
    if (this.isFaulty && this.chance.happens(0.06)) await this.meetFault()
    if (this.chance.happens(0.08)) {
      const manner = this.chance.pick(this.manners(), ({ weight }) => weight)
      this.tell(manner.told)
      await manner.act(this.page)
    } else {
      await this.pressSomething(await look(this.page))
    }
    await this.pause(this.chance.happens(0.3) ? 1_200 : 350)
  }

  /** Ends all faults, and presses nothing more. Half of the time the player opens a new page, to watch it. */
  async rest() {
    await this.mendFaults(Number.POSITIVE_INFINITY)
    await this.context.setOffline(false)
    this.isWatching = this.chance.happens(0.5)
    if (this.isWatching) await this.startElsewhere()
    this.tell('watches')
  }

  /** Compares the page with the service, while nothing changes there. */
  async compare(isPatient: boolean) {
    const wrong = await findWrongBalance(this.page, this.origin, this.traits.account)
    const stale = await findStale(this.page, this.isWatching, isPatient)
    for (const what of [...wrong, ...stale.slice(0, 5)])
      await this.blame('An open page shows the current data of the service', what)
  }

  startElsewhere = async (form?: string) => {
    await this.context.setOffline(false)
    const place = somePlace(this.chance, this.names(), form)
    this.tell(`opens ${place}`)
    await this.page.goto(place)
  }

  private pause = (ms: number) => this.page.waitForTimeout(ms * (0.5 + this.chance.next()))

  private async pressSomething(sight: Sight) {
    const hasDone = this.timesDone() > this.doneBefore
    if (this.chance.happens(hasDone ? 0.5 : 0.03)) return this.changeMind()
    const { controls } = sight
    const path = new URL(this.page.url()).pathname
    const ahead = nextFor(this.intention, controls, path, this.chance)
    const wanted = ahead.length > 0 ? ahead : controls.filter(({ name }) => WAYS_OUT.test(name))
    this.lost = ahead.length > 0 ? 0 : this.lost + 1
    // The control that leads on may still be loading.
    if (this.lost === 1 || this.lost === 2) return this.pause(1_000)
    if (this.lost > 6) return this.changeMind()
    const choice = wanted.length > 0 && this.chance.happens(0.88) ? wanted : controls
    if (choice.length === 0 || this.chance.happens(this.lost > 0 ? 0.7 : 0.15)) return this.scroll()
    const control = this.chooseSeldom(choice)
    this.count(control)
    if (control.isField) return this.type(control)
    if (control.name.startsWith('Swipe')) return this.swipe(control)
    await this.press(control)
  }

  private timesDone = () => this.moved.get(this.intention.does ?? '') ?? 0

  private async changeMind() {
    this.lost = 0
    this.intention = nextIntention(this.chance, this.moved)
    this.doneBefore = this.timesDone()
    this.tell(`now wants ${this.intention.wants}`)
    const { from } = this.intention
    if (from && this.chance.happens(0.85)) await this.startElsewhere(from)
  }

  /**
   * Chooses a control, preferably one that was pressed rarely. Controls that look alike share one chance,
   * otherwise the many prices of a board would outweigh everything else.
   */
  private chooseSeldom(controls: Control[]): Control {
    const looksOf = ({ looks, role }: Control) => role + looks
    const seldom = (key: string) => 1 / (1 + (this.pressed.get(key) ?? 0))
    const kinds = [...new Set(controls.map(looksOf))]
    const kind = this.chance.pick(kinds, looks => seldom(this.placed(looks)))
    const group = controls.filter(control => looksOf(control) === kind)
    return this.chance.pick(group, control => seldom(this.nameIn(control)))
  }

  private placed = (key: string) =>
    `${new URL(this.page.url()).pathname.replace(/[^/]*(\d|%|:)[^/]*/g, '*')} ${key}`

  private nameIn = ({ role, name }: Control) => this.placed(`${role} ${name.replace(/\d+/g, '#')}`)

  private count(control: Control) {
    for (const key of [this.placed(control.role + control.looks), this.nameIn(control)]) {
      this.pressed.set(key, (this.pressed.get(key) ?? 0) + 1)
    }
  }

  private async press(control: Control) {
    const { role, name, x, y } = control
    const from = await standOf(this.page)
    const isTwice = this.chance.happens(0.15)
    const gap = this.chance.between(20, 300)
    this.tell(`presses ${role} “${name}”${isTwice ? `, and there again after ${gap} ms` : ''}`)
    await this.page.mouse.click(x, y)
    if (isTwice) {
      await this.page.waitForTimeout(gap)
      await this.page.mouse.click(x, y)
    } else if (this.chance.happens(0.3)) {
      await this.pause(700)
      const wrong = await tryWays(this.page, control, from)
      if (wrong)
        await this.blame(
          '“Back” returns to the page before, and a second press on a tab shows its first page',
          wrong,
        )
    }
  }

  /** Swipes a control, as those that spend money require. */
  private async swipe({ name, x, y, width }: Control) {
    this.tell(`swipes “${name}”`)
    await this.page.mouse.move(x - width / 2 + 25, y)
    await this.page.mouse.down()
    await this.page.mouse.move(x, y, { steps: 4 })
    await this.page.mouse.move(x + width / 2, y, { steps: 4 })
    await this.page.mouse.up()
  }

  private async type({ name, x, y }: Control) {
    const text = textFor(name, this.traits.account, this.chance)
    const isSent = this.chance.happens(0.3)
    this.typedInto = name
    this.tell(`types “${text.slice(0, 30)}” into “${name}”${isSent ? ' and presses Enter' : ''}`)
    await this.page.mouse.click(x, y)
    await this.page.keyboard.press('Control+A')
    await this.page.keyboard.insertText(text)
    if (isSent) await this.page.keyboard.press('Enter')
  }

  private async scroll() {
    const { width, height } = this.page.viewportSize() ?? { width: 390, height: 844 }
    const down = this.chance.pick([500, 500, 500, 500, -600, 3_000])
    this.tell(`scrolls by ${down}`)
    await this.page.mouse.move(width * (0.2 + 0.6 * this.chance.next()), height / 2)
    await this.page.mouse.wheel(0, down)
  }

  private manners = (): Manner[] => [
    { weight: 6, told: 'goes back', act: page => this.goBack(page) },
    { weight: 2, told: 'goes forward', act: page => page.evaluate(() => history.forward()) },
    { weight: 3, told: 'reloads', act: () => this.reload() },
    { weight: 2, told: 'goes offline for seconds', act: () => this.loseLine() },
    {
      weight: this.traits.isUpright ? 0 : 2,
      told: 'rotates the screen',
      act: page => this.turn(page),
    },
    { weight: 2, told: 'opens another page in a second tab', act: () => this.openTab() },
    { weight: 1, told: 'opens another URL', act: () => this.startElsewhere() },
    { weight: 3, told: 'presses Tab', act: page => page.keyboard.press('Tab') },
    { weight: 1, told: 'presses Escape', act: page => page.keyboard.press('Escape') },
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

  private async loseLine() {
    await this.context.setOffline(true)
    const mend = () => this.context.setOffline(false)
    this.faults.push({ until: Date.now() + this.chance.between(1_000, 5_000), mend })
  }

  private async turn(page: Page) {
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

  private async meetFault() {
    const happen = this.chance.pick([breakCalls, answerLate, readLate])
    const fault = await happen(this.context, this.origin, this.chance, this.writes.hear)
    this.tell(`(${fault.told})`)
    this.faults.push({ until: Date.now() + 15_000, mend: fault.mend })
  }

  private async mendFaults(now: number) {
    const over = this.faults.filter(({ until }) => until <= now)
    this.faults = this.faults.filter(({ until }) => until > now)
    for (const { mend } of over) await mend()
  }
}
