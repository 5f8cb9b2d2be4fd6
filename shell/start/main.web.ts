import { pause } from '@quorvex/platform/pause'
import '@expo/metro-runtime'
import { backNavigation } from '@quorvex/platform/backNavigation'
import { cleanUrl } from '@quorvex/platform/cleanUrl'
import { fetchCurrentPage } from '@quorvex/platform/fetchCurrentPage'
import { fetchFirstPage, opensBoard } from './fetchFirstPage'

// Expo's start-up code: the loader of further scripts, which `npm run build:web` replaces, and hot reload.
require('expo/src/Expo.fx')

const RETRY_MS = 2_000

/** The script in `index.html`, which contains the names of this build's files. */
const INLINE_SCRIPT = document.scripts[0]?.text ?? ''

let isAppLoaded = false

/** Shows the board first, if the URL leads there, and starts the app after that. */
async function start() {
  history.replaceState(history.state, '', cleanUrl(location.href))
  backNavigation.start()
  if (opensBoard(location)) {
    const fetching = fetchFirstPage()
    // The player may have gone to another page with "Back" since.
    const isWanted = () => !isAppLoaded && opensBoard(location)
    // If the first page fails, the app still starts.
    await import('./firstPage/showFirstPage')
      .then(({ showFirstPage }) => showFirstPage(fetching, isWanted))
      .catch(error => console.warn('[start] no first page:', error))
  }
  await startApp()
}

async function startApp(): Promise<void> {
  try {
    await import('./routedApp')
    isAppLoaded = true
  } catch {
    await pause(RETRY_MS)
    // If a newer build has replaced this one's files, only a reload helps.
    const page = await fetchCurrentPage()
    if (page && !page.includes(INLINE_SCRIPT)) return location.reload()
    await startApp()
  }
}

void start()
