import { firstPageIsOver, firstPageStands } from '@quorvex/frame'
import { pause } from '@quorvex/platform/pause'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import type { Read } from '../readFirstPage'
import { FirstPage } from './FirstPage'
import { watchFingers } from './fingers'
import { keepPresses } from './presses'
import { followScrolling } from './scrolling'

/** A service that takes longer holds nothing up: the app is fetched meanwhile. */
const LONGEST_WAIT_MS = 700

/**
 * Shows the board before the app is here: on a slow phone that brings the first prices 1.5 to 3 seconds sooner.
 * It is the same page, drawn without the router from what the service has told. The app then takes its place.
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
  // While the app draws itself beneath, only the page above it is read out.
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
  // "Back" has led to another page before the app was here.
  window.addEventListener('popstate', firstPageIsOver, { once: true })
}

/** A page in the background isn't painted: that must not keep the app away. */
function painted(): Promise<unknown> {
  const frame = new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
  return Promise.race([frame, pause(LONGEST_WAIT_MS)])
}
