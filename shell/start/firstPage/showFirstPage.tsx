import { firstPageIsOver, firstPageStands } from '@quorvex/frame'
import { pause } from '@quorvex/platform/pause'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import type { Read } from '../readFirstPage'
import { FirstPage } from './FirstPage'
import { watchFingers } from './fingers'
import { keepPresses } from './presses'
import { followScrolling } from './scrolling'

/** The app's code starts to load after this time, even if the service hasn't responded yet. */
const LONGEST_WAIT_MS = 700

/**
 * Shows the board before the app has loaded. On slow phones, the first prices appear 1.5 to 3 seconds sooner.
 * The first page uses the app's own components without the router, and the app replaces it once it has
 * rendered the same page.
 */
export async function showFirstPage(reading: Promise<Read>, isWanted: () => boolean) {
  const showing = reading.then(read => {
    if (isWanted()) show(read)
  })
  await Promise.race([showing, pause(LONGEST_WAIT_MS)])
  await painted()
}

function show(read: Read) {
  const place = document.createElement('div')
  place.style.cssText = 'position: fixed; inset: 0; z-index: 1; display: flex'
  const root = createRoot(place)
  document.body.append(place)
  flushSync(() => root.render(<FirstPage {...read} />))
  const fingersLifted = watchFingers(place)
  const repeatPress = keepPresses(place)
  // While the app renders beneath the first page, screen readers should find only the first page.
  const app = document.getElementById('root')
  app?.setAttribute('aria-hidden', 'true')
  firstPageStands(async () => {
    await fingersLifted()
    if (app) {
      await followScrolling(place, app)
      app.removeAttribute('aria-hidden')
      repeatPress(app)
    }
    root.unmount()
    place.remove()
  })
  // Remove the first page if the player goes to another page with "Back" before the app has loaded.
  window.addEventListener('popstate', firstPageIsOver, { once: true })
}

/**
 * Waits until the browser has painted the page. The timeout is for tabs in the background, which aren't
 * painted.
 */
function painted(): Promise<unknown> {
  const frame = new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  return Promise.race([frame, pause(LONGEST_WAIT_MS)])
}
