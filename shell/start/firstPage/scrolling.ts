/** The app's list draws some way ahead of what is in sight, and knows how high cards are once drawn. */
const STEP_PX = 200

/** Scrolls the app's board to where the first page's stands by now, card by card, out of sight. */
export async function followScrolling(page: Element, app: Element): Promise<void> {
  const from = scrollerIn(page)
  const to = scrollerIn(app)
  if (!from || !to) return
  while (to.scrollTop < Math.floor(from.scrollTop)) {
    const before = to.scrollTop
    to.scrollTop = Math.min(from.scrollTop, before + STEP_PX)
    await nextFrame()
    // Its end.
    if (to.scrollTop <= before) return
  }
}

function scrollerIn(page: Element): Element | undefined {
  return [...page.querySelectorAll('*')].find(
    element =>
      element.scrollHeight > element.clientHeight + 1 &&
      /auto|scroll/.test(getComputedStyle(element).overflowY),
  )
}

/** A page in the background draws none. */
function nextFrame(): Promise<unknown> {
  return new Promise(resolve => {
    requestAnimationFrame(resolve)
    setTimeout(resolve, 100)
  })
}
