import { pause } from '@quorvex/platform/pause'
import '@expo/metro-runtime'
import { openLayers } from '@quorvex/platform/openLayers'
import { pageOnSite } from '@quorvex/platform/pageOnSite'
import { plainAddress } from '@quorvex/platform/plainAddress'
import { opensBoard, readFirstPage } from './readFirstPage'

// Expo's start-up code: the loader of further scripts, which `npm run build:web` replaces, and hot reload.
require('expo/src/Expo.fx')

const TRY_AGAIN_MS = 2_000

/** The script in `index.html`, which contains the names of this build's files. */
const LOADER = document.scripts[0]?.text ?? ''

let isAppHere = false

/** Shows the board first, if the URL leads there, and starts the app after that. */
async function start() {
  history.replaceState(history.state, '', plainAddress(location.href))
  openLayers.begin()
  if (opensBoard(location)) {
    const reading = readFirstPage()
    // The player may have gone to another page with "Back" since.
    const isWanted = () => !isAppHere && opensBoard(location)
    // If the first page fails, the app still starts.
    await import('./firstPage/showFirstPage')
      .then(({ showFirstPage }) => showFirstPage(reading, isWanted))
      .catch(error => console.warn('[start] no first page:', error))
  }
  await startApp()
}

async function startApp(): Promise<void> {
  try {
    await import('./routedApp')
    isAppHere = true
  } catch {
    await pause(TRY_AGAIN_MS)
    // If a newer build has replaced this one's files, only a reload helps.
    const page = await pageOnSite()
    if (page && !page.includes(LOADER)) return location.reload()
    await startApp()
  }
}

void start()
