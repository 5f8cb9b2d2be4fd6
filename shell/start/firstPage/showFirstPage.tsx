import { removeFirstPage, setFirstPageRemoval } from '@quorvex/frame'
import { pause } from '@quorvex/platform/pause'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import type { FirstPageData } from '../fetchFirstPage'
import { FirstPage } from './FirstPage'
import { holdBackPresses } from './presses'
import { copyScrollPositions } from './scrolling'
import { watchTouches } from './touches'

/** The app's code starts to load after this time, even if the service hasn't responded yet. */
const MAX_WAIT_MS = 700

/**
 * Shows the board before the app has loaded. On slow phones, the first prices appear 1.5 to 3 seconds sooner.
 * The first page uses the app's own components without the router, and the app replaces it once it has
 * rendered the same page.
 */
export async function showFirstPage(fetching: Promise<FirstPageData>, isWanted: () => boolean) {
  const showing = fetching.then(data => {
    if (isWanted()) show(data)
  })
  await Promise.race([showing, pause(MAX_WAIT_MS)])
  await waitForPaint()
}

function show(data: FirstPageData) {
  const container = document.createElement('div')
  container.style.cssText = 'position: fixed; inset: 0; z-index: 1; display: flex'
  const root = createRoot(container)
  document.body.append(container)
  flushSync(() => root.render(<FirstPage {...data} />))
  const touchesEnded = watchTouches(container)
  const repeatPress = holdBackPresses(container)
  // While the app renders beneath the first page, screen readers should find only the first page.
  const app = document.getElementById('root')
  app?.setAttribute('aria-hidden', 'true')
  setFirstPageRemoval(async () => {
    await touchesEnded()
    if (app) {
      await copyScrollPositions(container, app)
      app.removeAttribute('aria-hidden')
      repeatPress(app)
    }
    root.unmount()
    container.remove()
  })
  // Remove the first page if the player goes to another page with "Back" before the app has loaded.
  window.addEventListener('popstate', removeFirstPage, { once: true })
}

/**
 * Waits until the browser has painted the page. The timeout is for tabs in the background, which aren't
 * painted.
 */
function waitForPaint(): Promise<unknown> {
  const frame = new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  return Promise.race([frame, pause(MAX_WAIT_MS)])
}
