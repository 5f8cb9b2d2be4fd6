/*
 * Manages the browser's history. The router's own code for this only guesses whether the player has gone forward or
 * back, so the app replaces it. Each visit to a page has one entry in the history, and each layer above the page (a
 * sheet, or the next step of a form) has one more. So "Back" first closes the latest layer, and then returns to the
 * previous page. Entries can't be deleted, so "Back" skips those of finished pages, and of layers that were closed in
 * another way.
 */

type Layer = { leave: () => void; isInFront: () => boolean }

/** What this module needs from the router. */
type Router = {
  /** Returns the visible page's key and URL, and the whole navigation state as `open`. */
  read: () => { key: string | undefined; address: string; open: object }
  /** Shows a navigation state, or the page at the browser's current URL if there is none. */
  show: (open: object | undefined) => void
}

/** The state of a history entry. The browser keeps it even when the page is reloaded. */
type Entry = {
  page: string
  /** The pages of all earlier entries. */
  behind: string[]
  /** 0 for the entry of the page itself, 1 for that of the first layer above it, and so on. */
  height: number
  address: string
}

declare global {
  interface Window {
    /** The history state when the page began to load. Saved by the script in `index.html`. */
    entryAtStart?: Omit<Entry, 'address'>
  }
}

let layers: Layer[] = []

let router: Router | undefined

let shown: Entry

/**
 * The entry that the player has just left with "Back". Kept until they go on to another page, because the
 * page that "Back" led to may only redirect later, once its code or the session has loaded.
 */
let left: Entry | undefined

/**
 * True while the browser's "Back" closes layers. If the page itself closes with them, `stepBack` must go to
 * the previous page.
 */
let isGoingBack = false

/**
 * The navigation state of each visit to a page since the latest reload, by the index of the visit's first
 * entry.
 */
let open: (object | undefined)[] = []

/**
 * Maps the router's keys to the names of pages in the history. The router gives the same page a new key after
 * a reload and when the page's code has loaded.
 */
const names = new Map<string, string>()

const OVER = 'pages that are over'

/** The pages that "Back" skips: finished forms, and pages that only redirect. */
const over = new Set<string>(recall(OVER))

const ADDRESSES = 'addresses of visits'

/** The latest URL of each visit to a page, because the visit's first entry may still have an older one. */
const addresses: Record<string, string> = { ...recall(ADDRESSES) }

/**
 * Identifies a visit to a page. The index of its first entry isn't enough: it starts at 0 again when the
 * player types a URL.
 */
const visitOf = (entry: Omit<Entry, 'address'>) => `${entry.page} ${beginOf(entry)}`

function recall(name: string) {
  try {
    return JSON.parse(sessionStorage.getItem(name) ?? '[]')
  } catch {
    return []
  }
}

function keep(name: string, value: object) {
  try {
    sessionStorage.setItem(name, JSON.stringify(value))
  } catch {
    // Storage is blocked or full. The value then lasts until a reload.
  }
}

function end(page: string | undefined) {
  if (!page) return
  over.add(page)
  keep(OVER, [...over])
}

function here(): Entry {
  const { pathname, search } = window.location
  const { state } = window.history
  const entry = { page: '', behind: [], height: 0, ...state }
  const latest = state && addresses[visitOf(entry)]
  return { ...entry, address: latest ?? pathname + search }
}

function write(how: 'pushState' | 'replaceState', { address, ...entry }: Entry, opened?: object) {
  window.history[how](entry, '', address)
  open[beginOf(entry)] = opened
  addresses[visitOf(entry)] = address
  keep(ADDRESSES, addresses)
  shown = here()
}

/** The index of the first entry of a visit to a page. The entries of its layers follow. */
const beginOf = ({ behind, height }: Omit<Entry, 'address'>) => behind.length - height

const openHere = () => layers.filter(({ isInFront }) => isInFront())

/** Whether the history has an earlier page that "Back" doesn't skip, apart from this one and `other`. */
function isEarlier(other?: string) {
  const { page, behind } = here()
  return behind.some(each => each !== page && each !== other && !over.has(each))
}

export const openLayers = {
  begin() {
    shown = here()
    // Add this listener before those of sheets, so that it can keep the event from them.
    window.addEventListener('popstate', hear)
    // The player has pressed "Back" while the app was loading. That left the entry of a layer that the reload
    // had already closed, so go back one entry more.
    const { entryAtStart } = window
    const isSameVisit = entryAtStart?.behind && beginOf(entryAtStart) === beginOf(shown)
    if (isSameVisit && shown.height < entryAtStart.height) window.history.back()
  },

  follow(followed: Router) {
    router = followed
    const { page, address } = here()
    // The player may have gone to another entry while the router was loading.
    if (page && address !== router.read().address) router.show(undefined)
    else openLayers.tell()
  },

  /** Updates the history after a change of the router's navigation state. */
  tell() {
    const { key, address = '', open } = router?.read() ?? {}
    if (!key) return
    const entry = here()
    if (entry.page && address === entry.address) names.set(key, entry.page)
    const page = names.get(key) ?? key
    if (page === entry.page) write('replaceState', { ...entry, address }, open)
    else {
      left = undefined
      // The next page takes over the entry of a page that "Back" skips.
      if (!entry.page || over.has(entry.page)) {
        write('replaceState', { ...entry, page, address, height: 0 }, open)
      } else {
        const behind = [...entry.behind, entry.page]
        write('pushState', { page, address, behind, height: 0 }, open)
      }
    }
    setTimeout(coverPage)
  },

  add(leave: () => void, isInFront = () => true) {
    const layer = { leave, isInFront }
    layers.push(layer)
    // Wait, because a page that opens together with a layer must get its own entry first.
    setTimeout(coverPage)
    // The layer's entry stays in the history, and "Back" skips it.
    return () => {
      layers = layers.filter(other => other !== layer)
    }
  },

  endPage() {
    const key = router?.read().key
    if (key) end(names.get(key) ?? key)
  },

  endPageBefore() {
    const { page, behind } = here()
    end(behind.findLast(each => each !== page))
  },

  passBack() {
    if (!left || !isEarlier(left.page)) return false
    end(here().page)
    shown = left
    const opened = open[beginOf(left)]
    // Change the URL first, because after a reload the router builds the page from it.
    pass(-1)
    router?.show(opened)
    return true
  },

  stepBack() {
    const { behind, height } = here()
    // If the player has typed this page's URL, only the browser knows whether there is a page before it.
    const isTyped = isGoingBack && behind.length === height && window.navigation?.canGoBack
    const isThere = isTyped || isEarlier()
    if (isThere) window.history.go(-1 - height)
    return isThere
  },

  forgetOpen() {
    open = []
    left = undefined
  },

  leaveLatest() {
    const latest = openHere().at(-1)
    latest?.leave()
    return latest !== undefined
  },
}

/** Adds the missing history entries of open layers. */
function coverPage() {
  while (here().height < openHere().length) addEntry()
}

/**
 * Adds a history entry for a layer above the visible page. This removes all later entries, so "Forward" is
 * disabled.
 */
function addEntry() {
  const { page, behind, height, address } = here()
  const entry = { page, address, behind: [...behind, page], height: height + 1 }
  write('pushState', entry, open[beginOf(entry)])
}

/** Skips a history entry: gives it the URL of the visible page, and moves on by `by` entries. */
function pass(by: number) {
  const { page, address } = shown
  const entry = here()
  const height = Math.max(0, entry.behind.length - beginOf(shown))
  write('replaceState', { ...entry, page, address, height }, open[beginOf(shown)])
  if (by) window.history.go(by)
}

function hear(event: Event) {
  const { page, behind, height, address } = here()
  const isBack = behind.length < shown.behind.length
  const isSameVisit = beginOf(here()) === beginOf(shown)
  if (page && !isSameVisit && address !== shown.address && !over.has(page)) {
    left = isBack ? shown : undefined
    write('replaceState', here(), open[beginOf(here())])
    // Adding an entry removes the finished form's, so that "Forward" can't return to it.
    if (left && over.has(left.page)) addEntry()
    return router?.show(open[beginOf(shown)])
  }
  event.stopImmediatePropagation()
  const above = isBack && isSameVisit ? openHere().slice(height) : []
  pass(above.length > 0 ? 0 : isBack ? -1 : 1)
  isGoingBack = true
  for (const { leave } of above.reverse()) leave()
  isGoingBack = false
  // A layer that refused to close needs its entry again.
  setTimeout(coverPage)
}
