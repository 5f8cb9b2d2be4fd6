import { pause } from '@quorvex/platform/pause'
import '@expo/metro-runtime'
import { openLayers } from '@quorvex/platform/openLayers'
import { pageOnSite } from '@quorvex/platform/pageOnSite'
import { plainAddress } from '@quorvex/platform/plainAddress'
import { opensBoard, readFirstPage } from './readFirstPage'

// Expo's start-up code: the loader of further scripts, which `npm run build:web` replaces, and hot reload.
require('expo/src/Expo.fx')

const TRY_AGAIN_MS = 2_000

/** The page's own script names the files of its build. */
const LOADER = document.scripts[0]?.text ?? ''

let isAppHere = false

/** Prices first: the service is asked at once, the first page is drawn, and then comes the app. */
async function start() {
  history.replaceState(history.state, '', plainAddress(location.href))
  openLayers.begin()
  if (opensBoard(location)) {
    const reading = readFirstPage()
    // "Back" may have led to another page meanwhile.
    const isWanted = () => !isAppHere && opensBoard(location)
    // Without a first page the app comes all the same.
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
    // A newer build has taken the place of this one's files. The same page would only fail again.
    const page = await pageOnSite()
    if (page && !page.includes(LOADER)) return location.reload()
    await startApp()
  }
}

void start()
