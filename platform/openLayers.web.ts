/*
 * The browser's history, which the app alone writes: the router's own way guesses whether somebody went on or back. Each
 * visit to a page has an entry there, and each layer above the page (a sheet, the next step of a form) has one more. So
 * "Back" leads out of the latest layer first, and then to what showed before. Entries can't be taken away: those of
 * layers that were closed otherwise, and of pages that are over, are passed.
 */

type Layer = { leave: () => void; isInFront: () => boolean }

/** The router's side. */
type Router = {
  /** The page that shows, its address, and all that is open with it. */
  read: () => { key: string | undefined; address: string; open: object }
  /** Without `open`, what stands at the browser's address. */
  show: (open: object | undefined) => void
}

/** What the browser keeps with each of its entries, also over a reload. */
type Entry = {
  page: string
  /** The pages of the entries before this one. */
  behind: string[]
  /** A layer's entry bears its page's name, and its own height above it. */
  height: number
  address: string
}

declare global {
  interface Window {
    /** Where the browser was when the page came: its own script has noted it. */
    entryAtStart?: Omit<Entry, 'address'>
  }
}

let layers: Layer[] = []

let router: Router | undefined

let shown: Entry

/** What showed before "Back", while the page shows that it has led to: its code, or who plays, may come later. */
let left: Entry | undefined

/** The browser's "Back" is closing layers: where the page goes with them, it leads on. */
let isGoingBack = false

/** What each visit has left open, by the place of its first entry, since the latest reload. */
let open: (object | undefined)[] = []

/** After a reload, and while a page's code is on its way, the router has another key for the same page. */
const names = new Map<string, string>()

const OVER = 'pages that are over'

/** Finished forms, and addresses that only lead on. */
const over = new Set<string>(recall(OVER))

const ADDRESSES = 'addresses of visits'

/** Each visit's latest: its first entry may still have an older one. */
const addresses: Record<string, string> = { ...recall(ADDRESSES) }

/** The entries of an address that was opened by itself are counted anew: the place alone doesn't tell. */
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
    // Where a browser keeps nothing, it is known until a reload.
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

/** Where a visit to a page began: its layers stand above. */
const beginOf = ({ behind, height }: Omit<Entry, 'address'>) => behind.length - height

const openHere = () => layers.filter(({ isInFront }) => isInFront())

/** Besides this page, and another one. */
function isEarlier(other?: string) {
  const { page, behind } = here()
  return behind.some(each => each !== page && each !== other && !over.has(each))
}

export const openLayers = {
  begin() {
    shown = here()
    // Browsers tell in the order in which they were asked: sheets come later.
    window.addEventListener('popstate', hear)
    // What "Back" has closed since then, the reload had closed before.
    const { entryAtStart } = window
    const isSameVisit = entryAtStart && beginOf(entryAtStart) === beginOf(shown)
    if (isSameVisit && shown.height < entryAtStart.height) window.history.back()
  },

  follow(followed: Router) {
    router = followed
    const { page, address } = here()
    // The browser may have gone elsewhere while the router was on its way.
    if (page && address !== router.read().address) router.show(undefined)
    else openLayers.tell()
  },

  /** Something has changed in the router. */
  tell() {
    const { key, address = '', open } = router?.read() ?? {}
    if (!key) return
    const entry = here()
    if (entry.page && address === entry.address) names.set(key, entry.page)
    const page = names.get(key) ?? key
    if (page === entry.page) write('replaceState', { ...entry, address }, open)
    else {
      left = undefined
      // What is over leaves its entry to the page that it has led to.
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
    // A page that opens with a layer gets its own entry first.
    setTimeout(coverPage)
    // Its entry stays behind: "Back" leads past it.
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
    // The address comes first: after a reload the page is built from it.
    pass(-1)
    router?.show(opened)
    return true
  },

  stepBack() {
    const { behind, height } = here()
    // Where an address was typed, only the browser knows what showed before.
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

/** Each open layer has an entry. */
function coverPage() {
  while (here().height < openHere().length) addEntry()
}

/** Above the page that shows. "Forward" leads nowhere from there. */
function addEntry() {
  const { page, behind, height, address } = here()
  const entry = { page, address, behind: [...behind, page], height: height + 1 }
  write('pushState', entry, open[beginOf(entry)])
}

/** What shows takes an entry that has nothing else to show, and the browser goes on from there. */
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
    // A finished form that has led back here stays out of reach.
    if (left && over.has(left.page)) addEntry()
    return router?.show(open[beginOf(shown)])
  }
  event.stopImmediatePropagation()
  const above = isBack && isSameVisit ? openHere().slice(height) : []
  pass(above.length > 0 ? 0 : isBack ? -1 : 1)
  isGoingBack = true
  for (const { leave } of above.reverse()) leave()
  isGoingBack = false
  // What can't be left for now needs its entry again.
  setTimeout(coverPage)
}
