type Layer = { page: unknown; leave: () => void; isInFront?: () => boolean }

let layers: Layer[] = []

/** By page: a layer that was left may hold its page's latest address, and the next page take its entry. */
const addresses = new Map<unknown, string>()

/** Pages that are over, with the one that each led to: the entry is as good as one left behind there. */
const over = new Map<unknown, unknown>()

const pageOf = (id: unknown): unknown => (over.has(id) ? pageOf(over.get(id)) : id)

/** Where the browser was before its latest step. */
let before: ReturnType<typeof here>

/** Past so many entries, whatever they stand for. */
function step(entries: number) {
  History.prototype.go.call(window.history, entries)
}

/** The router gives each page an id. A layer's entry bears that of its page, and its own height above it. */
function here() {
  const { id, height = 0, past } = window.history.state ?? {}
  if (past) over.set(past, id)
  return {
    page: pageOf(id),
    height: height as number,
    address: window.location.href,
  }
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
    const layer: Layer = { page: undefined, leave, isInFront }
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

  endPageBefore() {
    const { from } = window.history.state ?? {}
    if (!from) return
    // Told by the entry itself: after a reload nothing else knows.
    const state = { ...window.history.state, height: here().height + 1, past: from.id }
    History.prototype.replaceState.call(window.history, state, '')
    before = here()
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
  const write =
    (how: typeof pushState, height: number): typeof pushState =>
    (state, title, address) => {
      how.call(history, { ...state, height }, title, address)
      before = here()
      addresses.set(before.page, before.address)
    }
  history.pushState = (state, ...page) => {
    // The next page takes the entry that a layer has left behind.
    const { height, address } = here()
    const from = { id: history.state?.id, address }
    const isLeft = height > openHere().length
    write(isLeft ? replaceState : pushState, 0)({ ...state, from }, ...page)
    setTimeout(coverPage)
  }
  history.replaceState = (state, ...page) => {
    const { past, from } = history.state ?? {}
    write(replaceState, here().height)({ ...state, past, from }, ...page)
    // After a reload the router doesn't know the page behind, and opens it a second time.
    if (!past && from?.address === window.location.href) openLayers.endPageBefore()
  }
  history.go = (pages = 0) => {
    step(pages < 0 ? pages - here().height : pages)
  }
}

/** Each open layer has an entry. */
function coverPage() {
  // Whoever comes back to a page by its tab is on a new entry, with what was open there.
  for (const layer of layers) if (layer.isInFront?.()) layer.page = here().page
  while (here().height < openHere().length) {
    const state = { ...window.history.state, height: here().height + 1 }
    History.prototype.pushState.call(window.history, state, '')
  }
  before = here()
}

function hear(event: Event) {
  const last = before
  const { page, height, address } = here()
  const latest = addresses.get(page)
  if (latest && latest !== address) {
    window.history.replaceState(window.history.state, '', latest)
  }
  before = here()
  if (last.page !== page) return void setTimeout(coverPage)
  if (last.height === height) return
  event.stopImmediatePropagation()
  // "Forward": what was left stays so.
  if (last.height < height) return
  const left = openHere().slice(height).filter(isSeen)
  // Only what a closed layer has left behind: the player means the page.
  if (left.length === 0) return step(-1)
  for (const { leave } of left.reverse()) leave()
  // What can't be left for now needs its entry again.
  setTimeout(coverPage)
}
