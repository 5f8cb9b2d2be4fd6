import { type BrowserType, chromium, type Locator, type Page, test } from '@playwright/test'

/** The app takes a second press there within this for the same hasty player. */
const READING_MS = 450
const SAME_PLACE_PX = 5

type Click = (this: Locator, options?: Parameters<Locator['click']>[0]) => Promise<void>

/** Each window has presses of its own. */
const presses = new WeakMap<Page, { x: number; y: number; at: number }>()

/**
 * People read what has come to the place where they have just pressed, and press there after that. Tests
 * are quicker than any reader, so here they wait.
 */
export function readBeforePressing() {
  const launch = chromium.launch
  chromium.launch = async function (this: BrowserType, ...options) {
    const browser = await launch.apply(this, options)
    const page = await browser.newPage()
    patient(Object.getPrototypeOf(page.locator('body')))
    await page.close()
    return browser
  }
}

function patient(locators: { click: Click }) {
  const { click } = locators
  locators.click = function (options) {
    const press = async () => {
      // Only what is at rest has a place.
      await click.call(this, { ...options, trial: true })
      const box = await this.boundingBox()
      const { x, y, width, height } = box ?? { x: 0, y: 0, width: 0, height: 0 }
      const place = { x: x + width / 2, y: y + height / 2 }
      const last = presses.get(this.page()) ?? { x: 0, y: 0, at: 0 }
      const isThere = Math.hypot(place.x - last.x, place.y - last.y) < SAME_PLACE_PX
      const wait = isThere ? READING_MS - (Date.now() - last.at) : 0
      if (wait > 0) await new Promise(resolve => setTimeout(resolve, wait))
      await click.call(this, options)
      presses.set(this.page(), { ...place, at: Date.now() })
    }
    // A failure is told where the test presses, not here.
    return test.step('press', press, { box: true })
  }
}
