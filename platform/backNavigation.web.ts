/*
 * Manages the browser's history. The router's own code for this only guesses whether the player has gone
 * forward or back, so the app replaces it. Each visit to a page has one entry in the history, and each layer
 * above the page (a sheet, or the next step of a form) has one more. So "Back" first closes the latest layer,
 * and then returns to the previous page. Entries can't be deleted, so "Back" skips those of finished pages,
 * and of layers that were closed in another way.
 */

type Layer = { leave: () => void; isInFront: () => boolean }

/** What this module needs from the router. */
type RouterAccess = {
  /** Returns the visible page's key and URL, and the router's whole navigation state. */
  read: () => { key: string | undefined; url: string; navigationState: object }
  /** Shows a navigation state, or the page at the browser's current URL if there is none. */
  show: (navigationState: object | undefined) => void
}

/** The state of a history entry. The browser keeps it even when the page is reloaded. */
type Entry = {
  page: string
  /** The pages of all earlier entries. */
  behind: string[]
  /** 0 for the entry of the page itself, 1 for that of the first layer above it, and so on. */
  height: number
  url: string
}

declare global {
  interface Window {
    /** The history state when the page began to load. Saved by the script in `index.html`. */
    entryAtStart?: Omit<Entry, 'url'>
  }
}

let layers: Layer[] = []

let router: RouterAccess | undefined

let shownEntry: Entry

/**
 * The entry that the player has just left with "Back". Kept until they go on to another page, because the
 * page that "Back" led to may only redirect later, once its code or the session has loaded.
 */
let leftEntry: Entry | undefined

/**
 * True while the browser's "Back" closes layers. If the page itself closes with them, `goToPreviousPage` must
 * go to the previous page.
 */
let isClosingLayers = false

/**
 * The navigation state of each visit to a page since the latest reload, by the index of the visit's first
 * entry.
 */
let navigationStates: (object | undefined)[] = []

/**
 * Maps the router's keys to the names of pages in the history. The router gives the same page a new key after
 * a reload and when the page's code has loaded.
 */
const pageNames = new Map<string, string>()

const SKIPPED_PAGES_KEY = 'pages that are over'

/** The pages that "Back" skips: finished forms, and pages that only redirect. */
const skippedPages = new Set<string>(readSessionItem(SKIPPED_PAGES_KEY))

const URLS_KEY = 'addresses of visits'

/** The latest URL of each visit to a page, because the visit's first entry may still have an older one. */
const latestUrls: Record<string, string> = { ...readSessionItem(URLS_KEY) }

/**
 * Identifies a visit to a page. The index of its first entry isn't enough: it starts at 0 again when the
 * player types a URL.
 */
const visitKeyOf = (entry: Omit<Entry, 'url'>) => `${entry.page} ${firstIndexOf(entry)}`

function readSessionItem(name: string) {
  try {
    return JSON.parse(sessionStorage.getItem(name) ?? '[]')
  } catch {
    return []
  }
}

function writeSessionItem(name: string, value: object) {
  try {
    sessionStorage.setItem(name, JSON.stringify(value))
  } catch {
    // Storage is blocked or full. The value then lasts until a reload.
  }
}

function skipPage(page: string | undefined) {
  if (!page) return
  skippedPages.add(page)
  writeSessionItem(SKIPPED_PAGES_KEY, [...skippedPages])
}

function browserEntry(): Entry {
  const { pathname, search } = window.location
  const { state } = window.history
  const entry = { page: '', behind: [], height: 0, ...state }
  const latest = state && latestUrls[visitKeyOf(entry)]
  return { ...entry, url: latest ?? pathname + search }
}

function writeEntry(
  method: 'pushState' | 'replaceState',
  { url, ...entry }: Entry,
  navigationState?: object,
) {
  window.history[method](entry, '', url)
  navigationStates[firstIndexOf(entry)] = navigationState
  latestUrls[visitKeyOf(entry)] = url
  writeSessionItem(URLS_KEY, latestUrls)
  shownEntry = browserEntry()
}

/** The index of the first entry of a visit to a page. The entries of its layers follow. */
const firstIndexOf = ({ behind, height }: Omit<Entry, 'url'>) => behind.length - height

const layersInFront = () => layers.filter(({ isInFront }) => isInFront())

/** Whether the history has an earlier page that "Back" doesn't skip, apart from this one and `other`. */
function hasEarlierPage(other?: string) {
  const { page, behind } = browserEntry()
  return behind.some(each => each !== page && each !== other && !skippedPages.has(each))
}

export const backNavigation = {
  start() {
    shownEntry = browserEntry()
    // Add this listener before those of sheets, so that it can keep the event from them.
    window.addEventListener('popstate', handlePopState)
    // The player has pressed "Back" while the app was loading, and so left the history entry of a layer. The
    // reload had already closed that layer, so nothing has changed on the screen. Go back one entry more.
    const { entryAtStart } = window
    const isSameVisit =
      entryAtStart?.behind && firstIndexOf(entryAtStart) === firstIndexOf(shownEntry)
    if (isSameVisit && shownEntry.height < entryAtStart.height) window.history.back()
  },

  connectRouter(newRouter: RouterAccess) {
    router = newRouter
    const { page, url } = browserEntry()
    // The player may have gone to another entry while the router was loading.
    if (page && url !== router.read().url) router.show(undefined)
    else backNavigation.updateHistory()
  },

  /** Updates the history after a change of the router's navigation state. */
  updateHistory() {
    const { key, url = '', navigationState } = router?.read() ?? {}
    if (!key) return
    const entry = browserEntry()
    if (entry.page && url === entry.url) pageNames.set(key, entry.page)
    const page = pageNames.get(key) ?? key
    if (page === entry.page) writeEntry('replaceState', { ...entry, url }, navigationState)
    else {
      leftEntry = undefined
      // If "Back" skips the current page, the new page replaces its history entry instead of adding one.
      if (!entry.page || skippedPages.has(entry.page)) {
        writeEntry('replaceState', { ...entry, page, url, height: 0 }, navigationState)
      } else {
        const behind = [...entry.behind, entry.page]
        writeEntry('pushState', { page, url, behind, height: 0 }, navigationState)
      }
    }
    setTimeout(addMissingEntries)
  },

  addLayer(leave: () => void, isInFront = () => true) {
    const layer = { leave, isInFront }
    layers.push(layer)
    // Wait, because a page that opens together with a layer must get its own entry first.
    setTimeout(addMissingEntries)
    // The layer's entry stays in the history, and "Back" skips it.
    return () => {
      layers = layers.filter(other => other !== layer)
    }
  },

  skipCurrentPage() {
    const key = router?.read().key
    if (key) skipPage(pageNames.get(key) ?? key)
  },

  skipPreviousPage() {
    const { page, behind } = browserEntry()
    skipPage(behind.findLast(each => each !== page))
  },

  skipRedirect() {
    if (!leftEntry || !hasEarlierPage(leftEntry.page)) return false
    skipPage(browserEntry().page)
    shownEntry = leftEntry
    const opened = navigationStates[firstIndexOf(leftEntry)]
    // Change the URL first, because after a reload the router builds the page from it.
    skipEntry(-1)
    router?.show(opened)
    return true
  },

  goToPreviousPage() {
    const { behind, height } = browserEntry()
    // If the player has typed this page's URL, only the browser knows whether there is a page before it.
    const isTyped = isClosingLayers && behind.length === height && window.navigation?.canGoBack
    const hasPreviousPage = isTyped || hasEarlierPage()
    if (hasPreviousPage) window.history.go(-1 - height)
    return hasPreviousPage
  },

  forgetNavigationStates() {
    navigationStates = []
    leftEntry = undefined
  },

  closeLatestLayer() {
    const latest = layersInFront().at(-1)
    latest?.leave()
    return latest !== undefined
  },
}

/** Adds the missing history entries of open layers. */
function addMissingEntries() {
  while (browserEntry().height < layersInFront().length) addLayerEntry()
}

/**
 * Adds a history entry for a layer above the visible page. This removes all later entries, so "Forward" is
 * disabled.
 */
function addLayerEntry() {
  const { page, behind, height, url } = browserEntry()
  const entry = { page, url, behind: [...behind, page], height: height + 1 }
  writeEntry('pushState', entry, navigationStates[firstIndexOf(entry)])
}

/** Skips a history entry: gives it the URL of the visible page, and moves on by `offset` entries. */
function skipEntry(offset: number) {
  const { page, url } = shownEntry
  const entry = browserEntry()
  const height = Math.max(0, entry.behind.length - firstIndexOf(shownEntry))
  writeEntry(
    'replaceState',
    { ...entry, page, url, height },
    navigationStates[firstIndexOf(shownEntry)],
  )
  if (offset) window.history.go(offset)
}

function handlePopState(event: Event) {
  const { page, behind, height, url } = browserEntry()
  const isBack = behind.length < shownEntry.behind.length
  const isSameVisit = firstIndexOf(browserEntry()) === firstIndexOf(shownEntry)
  if (page && !isSameVisit && url !== shownEntry.url && !skippedPages.has(page)) {
    leftEntry = isBack ? shownEntry : undefined
    writeEntry('replaceState', browserEntry(), navigationStates[firstIndexOf(browserEntry())])
    // The player has gone back from a finished form. Adding an entry removes all later ones, so that
    // "Forward" can't return to the form.
    if (leftEntry && skippedPages.has(leftEntry.page)) addLayerEntry()
    return router?.show(navigationStates[firstIndexOf(shownEntry)])
  }
  event.stopImmediatePropagation()
  const layersToClose = isBack && isSameVisit ? layersInFront().slice(height) : []
  skipEntry(layersToClose.length > 0 ? 0 : isBack ? -1 : 1)
  isClosingLayers = true
  for (const { leave } of layersToClose.reverse()) leave()
  isClosingLayers = false
  // A layer may have refused to close. Then it needs a history entry again, so that the next "Back" can close
  // it.
  setTimeout(addMissingEntries)
}
