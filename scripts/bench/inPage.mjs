/** What a measured page runs before its own scripts. With a pattern it looks out for a first text. */
export function inPage(firstText = null) {
  return `(${prepare})(${JSON.stringify(firstText)})`
}

function prepare(firstText) {
  /** Looks again whenever the page has changed, until there is something to see. */
  const watchFor = look =>
    new Promise(resolve => {
      const observer = new MutationObserver(() => {
        if (!look()) return
        observer.disconnect()
        resolve()
      })
      observer.observe(document, { subtree: true, childList: true, characterData: true })
    })

  const firstPaint = new Promise(resolve => {
    new PerformanceObserver(list => resolve(list.getEntries()[0].renderTime)).observe({
      type: 'element',
      buffered: true,
    })
  })
  if (firstText) {
    const wanted = new RegExp(firstText)
    void watchFor(() => {
      const texts = document.createTreeWalker(document, NodeFilter.SHOW_TEXT)
      while (texts.nextNode()) {
        if (!wanted.test(texts.currentNode.data)) continue
        // Changes are told before they are painted: the browser will note when it paints this one.
        texts.currentNode.parentElement.setAttribute('elementtiming', 'first')
        return true
      }
      return false
    })
  }

  const nextFrame = () =>
    new Promise(resolve => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = resolve
      // Messages wait for the frame that is being drawn.
      requestAnimationFrame(() => port2.postMessage(undefined))
    })

  window.bench = {
    /** When the first text was painted, and how much script had come until then. */
    async first() {
      const ms = await firstPaint
      const scripts = performance
        .getEntriesByType('resource')
        .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd <= ms)
      const bytes = scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
      return { ms, bytes }
    },

    /** Has `tapped` tell how long after the next tap an element is there and drawn. */
    expectTap(selector) {
      const tap = new Promise(resolve =>
        addEventListener('pointerup', resolve, { capture: true, once: true }),
      )
      window.bench.tapped = watchFor(() => document.querySelector(selector))
        .then(nextFrame)
        .then(async () => performance.now() - (await tap).timeStamp)
    },

    /** How many frames a second the page draws, and the tasks that keep it from drawing more. */
    async frames(lastMs) {
      const tasks = []
      const observer = new PerformanceObserver(list => tasks.push(...list.getEntries()))
      observer.observe({ type: 'longtask' })
      const startedAt = performance.now()
      let frames = 0
      while (performance.now() - startedAt < lastMs) {
        await new Promise(requestAnimationFrame)
        frames += 1
      }
      observer.disconnect()
      return {
        framesPerSecond: (frames * 1_000) / (performance.now() - startedAt),
        longTasks: tasks.length,
        longestTask: Math.max(0, ...tasks.map(({ duration }) => duration)),
      }
    },
  }
}
