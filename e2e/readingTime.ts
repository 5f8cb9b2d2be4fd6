import { type BrowserType, chromium, type Locator, type Page, test } from '@playwright/test'

/** The app ignores a press that follows another at the same position sooner than this. */
export const READING_TIME_MS = 450
/**
 * After a press has changed a button's label, the app ignores the Enter key there for about this long, so
 * that a screen reader can announce the new label.
 */
export const ANNOUNCEMENT_MS = 1050
const SAME_POSITION_PX = 13

type PressOptions = Parameters<Locator['click']>[0]
type Click = (this: Locator, options?: PressOptions) => Promise<void>

/** The position of the last press on each page. */
const presses = new WeakMap<Page, { x: number; y: number }>()

/**
 * Delays every `click` of the tests if the control is where the last press was, for as long as a player needs
 * to read what has appeared there. The app ignores presses that come sooner.
 */
export function delayHastyClicks() {
  const launch = chromium.launch
  chromium.launch = async function (this: BrowserType, ...options) {
    const browser = await launch.apply(this, options)
    const page = await browser.newPage()
    delayClicks(Object.getPrototypeOf(page.locator('body')))
    await page.close()
    return browser
  }
}

/**
 * If the control is where the last press was, waits as long as a player needs to read it. Returns its
 * position.
 */
export async function waitToRead(control: Locator, options: PressOptions = {}) {
  const { position, force, timeout } = options
  // Hovering waits until the control stops moving. A trial click would too, but the app would notice it.
  await control.hover({ position, force, timeout })
  const box = await control.boundingBox()
  const { x, y, width, height } = box ?? { x: 0, y: 0, width: 0, height: 0 }
  const centre = { x: x + width / 2, y: y + height / 2 }
  const last = presses.get(control.page())
  const isSamePosition = last && Math.hypot(centre.x - last.x, centre.y - last.y) < SAME_POSITION_PX
  // The control may have appeared there only a moment ago.
  if (isSamePosition) await new Promise(resolve => setTimeout(resolve, READING_TIME_MS))
  return centre
}

function delayClicks(locators: { click: Click }) {
  const { click } = locators
  locators.click = function (options) {
    const press = async () => {
      presses.set(this.page(), await waitToRead(this, options))
      await click.call(this, options)
    }
    // With `box`, a failure points to the line of the test, not to this one.
    return test.step('press', press, { box: true })
  }
}
