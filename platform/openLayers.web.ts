type Layer = { page?: string; leave: () => void; isInFront?: () => boolean }

let layers: Layer[] = []

/** By page: a layer that was left may hold its page's latest address, and the next page take its entry. */
const addresses = new Map<string | undefined, string>()

/** Pages that are over, such as finished forms: "Back" leads past them. */
const over = new Set<string | undefined>()

/** Where the browser was before its latest step. */
let before: Entry

/**
 * The browser is on its way to where the router has sent it. The router waits for a tenth of a second, and would then
 * write the new page's address over the page that is being left: it is kept until the browser is there.
 */
let way: { address?: string | URL | null } | undefined

/** After that long the browser had nowhere to go. */
const LONGEST_WAY_MS = 5_000

/** Past so many entries, whatever they stand for. */
function step(entries: number) {
  History.prototype.go.call(window.history, entries)
}

/** Only the browser's entry itself can tell after a reload. */
type Entry = {
  /** The router gives each page an id. */
  page?: string
  /** The page that led here. */
  from?: string
  /** Those that led here and are over. */
  past: string[]
  /** A layer's entry bears its page's id, and its own height above it. */
  height: number
  /** Counts all entries. */
  place: number
  address: string
}

function here(): Entry {
  const { id: page, from, past = [], height = 0, place = 0 } = window.history.state ?? {}
  for (const each of past) over.add(each)
  return { page, from, past, height, place, address: window.location.href }
}

const openHere = () => layers.filter(({ page }) => page === here().page)

/** Another page may have taken the entry of one that stays open behind it. */
const isSeen = ({ isInFront }: Layer) => isInFront?.() ?? true

/**
 * The browser's history knows pages by their addresses. This gives what lies above a page, or in its place,
 * an entry of its own, so that "Back" leads out of it.
 */
export const openLayers = {
  begin() {
    before = here()
    hideLayers(window.history)
    // Browsers tell in the order in which they were asked: the router and the sheets come later.
    window.addEventListener('popstate', hear)
  },

  add(leave: () => void, isInFront?: () => boolean) {
    const layer: Layer = { leave, isInFront }
    // A page that opens with a layer gets its own entry first.
    const opening = setTimeout(() => {
      layer.page = here().page
      layers.push(layer)
      coverPage()
    })
    // Its entry stays behind. To take it away the browser would need a while, in which the router may go on.
    return () => {
      clearTimeout(opening)
      layers = layers.filter(other => other !== layer)
    }
  },

  endPage() {
    over.add(here().page)
  },

  endPageBefore() {
    const { from, past } = here()
    if (!from) return
    const state = { ...window.history.state, past: [...past, from] }
    History.prototype.replaceState.call(window.history, state, '')
    before = here()
  },

  stepBack() {
    const { place, height, past } = here()
    const isFirst = place - height - past.length <= 0
    if (!isFirst) step(-1 - height)
    return !isFirst
  },

  leaveLatest() {
    const latest = openHere().filter(isSeen).at(-1)
    latest?.leave()
    return latest !== undefined
  },
}

/** The router goes from page to page, and never hears of the entries between them. */
function hideLayers(history: History) {
  const { pushState, replaceState } = History.prototype
  const write = (how: typeof pushState, ...entry: Parameters<typeof pushState>) => {
    how.apply(history, entry)
    before = here()
    addresses.set(before.page, before.address)
  }
  history.pushState = (state, ...page) => {
    way = undefined
    const { page: from, height, place, past } = here()
    const isOver = over.has(from)
    // The next page takes the entry that a layer has left behind, and that of a form on which the visit began.
    const isTaken = height > openHere().length || (isOver && place === 0)
    const entry = { ...state, from, past: isOver ? [...past, from] : [] }
    if (isTaken) write(replaceState, { ...entry, place }, ...page)
    else write(pushState, { ...entry, place: place + 1 }, ...page)
    setTimeout(coverPage)
  }
  history.replaceState = (state, title, address) => {
    if (way) way.address = address
    else write(replaceState, { ...history.state, ...state }, title, address)
  }
  history.go = (pages = 0) => {
    const current = {}
    way = current
    setTimeout(() => way === current && arrive(), LONGEST_WAY_MS)
    step(pages < 0 ? pages - here().height : pages)
  }
}

/** Tells whether the router has stopped waiting, and shows the page already. */
function arrive(): boolean {
  const { address } = way ?? {}
  way = undefined
  if (address) window.history.replaceState(window.history.state, '', address)
  return address !== undefined
}

/** Each open layer has an entry. */
function coverPage() {
  // Whoever comes back to a page by its tab is on a new entry, with what was open there.
  for (const layer of layers) if (layer.isInFront?.()) layer.page = here().page
  while (here().height < openHere().length) addEntry()
  before = here()
}

/** Above the page that shows. "Forward" leads nowhere from there. */
function addEntry() {
  const { height, place } = here()
  const state = { ...window.history.state, height: height + 1, place: place + 1 }
  History.prototype.pushState.call(window.history, state, '')
}

function hear(event: Event) {
  const last = before
  const latest = addresses.get(here().page)
  if (latest && latest !== here().address) {
    History.prototype.replaceState.call(window.history, window.history.state, '', latest)
  }
  const { page, height, place, address } = here()
  const isBack = place < last.place
  if (page !== last.page) {
    // Nobody sees the same page twice in a row: a finished form may have led back to where it was asked for.
    const isPassed = over.has(page) || address === last.address
    before = isPassed ? last : here()
    if (isPassed || arrive()) event.stopImmediatePropagation()
    if (isPassed) step(isBack ? -1 : 1)
    else {
      setTimeout(() => {
        // A finished form that has led back here stays out of reach.
        if (isBack && over.has(last.page)) addEntry()
        coverPage()
      })
    }
    return
  }
  before = here()
  event.stopImmediatePropagation()
  // "Forward": what was left stays so.
  if (!isBack) return
  const left = openHere().slice(height).filter(isSeen)
  // Only what a closed layer has left behind: the player means the page.
  if (left.length === 0) return step(-1)
  for (const { leave } of left.reverse()) leave()
  // What can't be left for now needs its entry again.
  setTimeout(coverPage)
}
