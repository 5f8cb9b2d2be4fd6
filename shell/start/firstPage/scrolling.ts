/**
 * Scroll in small steps, because the app's list renders only a little more than what is visible, and knows a
 * card's height only after rendering it.
 */
const STEP_PX = 200

/**
 * Scrolls the app's lists to where the player has scrolled those of the first page, which still covers the
 * app.
 */
export async function copyScrollPositions(page: Element, app: Element): Promise<void> {
  const [from] = scrollersIn(page, 'Y')
  const [to] = scrollersIn(app, 'Y')
  if (from && to) await scrollInSteps(from, to)
  const strips = scrollersIn(app, 'X')
  for (const strip of scrollersIn(page, 'X')) {
    const appStrip = strips.find(each => topOf(each) === topOf(strip))
    if (appStrip) appStrip.scrollLeft = strip.scrollLeft
  }
}

async function scrollInSteps(from: Element, to: Element) {
  while (to.scrollTop < Math.floor(from.scrollTop)) {
    const before = to.scrollTop
    to.scrollTop = Math.min(from.scrollTop, before + STEP_PX)
    await nextFrame()
    // The end of the list.
    if (to.scrollTop <= before) return
  }
}

function scrollersIn(page: Element, axis: 'X' | 'Y'): Element[] {
  return [...page.querySelectorAll('*')].filter(
    element =>
      (axis === 'Y'
        ? element.scrollHeight > element.clientHeight + 1
        : element.scrollWidth > element.clientWidth + 1) &&
      /auto|scroll/.test(getComputedStyle(element)[`overflow${axis}`]),
  )
}

const topOf = (element: Element) => Math.round(element.getBoundingClientRect().top)

/** The timeout is for tabs in the background, which render no frames. */
function nextFrame(): Promise<unknown> {
  return new Promise(resolve => {
    requestAnimationFrame(resolve)
    setTimeout(resolve, 100)
  })
}
