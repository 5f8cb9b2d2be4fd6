/** The app's list draws some way ahead of what is in sight, and knows how high cards are once drawn. */
const STEP_PX = 200

/** Scrolls what the app has drawn to where the first page's lists and strips stand by now, out of sight. */
export async function followScrolling(page: Element, app: Element): Promise<void> {
  const [from] = scrollersIn(page, 'Y')
  const [to] = scrollersIn(app, 'Y')
  if (from && to) await followList(from, to)
  const strips = scrollersIn(app, 'X')
  for (const strip of scrollersIn(page, 'X')) {
    const same = strips.find(each => topOf(each) === topOf(strip))
    if (same) same.scrollLeft = strip.scrollLeft
  }
}

/** Card by card. */
async function followList(from: Element, to: Element) {
  while (to.scrollTop < Math.floor(from.scrollTop)) {
    const before = to.scrollTop
    to.scrollTop = Math.min(from.scrollTop, before + STEP_PX)
    await nextFrame()
    // Its end.
    if (to.scrollTop <= before) return
  }
}

function scrollersIn(page: Element, way: 'X' | 'Y'): Element[] {
  return [...page.querySelectorAll('*')].filter(
    element =>
      (way === 'Y'
        ? element.scrollHeight > element.clientHeight + 1
        : element.scrollWidth > element.clientWidth + 1) &&
      /auto|scroll/.test(getComputedStyle(element)[`overflow${way}`]),
  )
}

const topOf = (element: Element) => Math.round(element.getBoundingClientRect().top)

/** A page in the background draws none. */
function nextFrame(): Promise<unknown> {
  return new Promise(resolve => {
    requestAnimationFrame(resolve)
    setTimeout(resolve, 100)
  })
}
