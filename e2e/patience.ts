import { type BrowserType, chromium, type Locator, type Page, test } from '@playwright/test'

/** The app drops what comes sooner at the same place, as the second of two quick presses. */
export const READING_MS = 450
/** And a key for one that comes before the question is read aloud. */
export const HEARING_MS = 1050
const SAME_PLACE_PX = 5

type PressOptions = Parameters<Locator['click']>[0]
type Click = (this: Locator, options?: PressOptions) => Promise<void>

/** Each window has presses of its own. */
const presses = new WeakMap<Page, { x: number; y: number }>()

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

/** Waits as long as a player needs to read what stands there. Answers where that is. */
export async function read(control: Locator, options: PressOptions = {}) {
  const { position, force, timeout } = options
  // Only what is at rest has a place. A trial press would find it too, but the app hears that one.
  await control.hover({ position, force, timeout })
  const box = await control.boundingBox()
  const { x, y, width, height } = box ?? { x: 0, y: 0, width: 0, height: 0 }
  const place = { x: x + width / 2, y: y + height / 2 }
  const last = presses.get(control.page())
  const isThere = last && Math.hypot(place.x - last.x, place.y - last.y) < SAME_PLACE_PX
  // It may have come there just now.
  if (isThere) await new Promise(resolve => setTimeout(resolve, READING_MS))
  return place
}

function patient(locators: { click: Click }) {
  const { click } = locators
  locators.click = function (options) {
    const press = async () => {
      presses.set(this.page(), await read(this, options))
      await click.call(this, options)
    }
    // A failure is told where the test presses, not here.
    return test.step('press', press, { box: true })
  }
}
