/**
 * Returns the script that measures a page. It has to run before the page's own scripts. `firstText` is a
 * regular expression for the text whose first paint is measured.
 */
export function measuringScript(firstText = null) {
  return `(${measurePage})(${JSON.stringify(firstText)})`
}

function measurePage(firstText) {
  /** Resolves once the condition is true. Checks it after each change of the page. */
  const waitUntil = condition =>
    new Promise(resolve => {
      const observer = new MutationObserver(() => {
        if (!condition()) return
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
    const pattern = new RegExp(firstText)
    void waitUntil(() => {
      const texts = document.createTreeWalker(document, NodeFilter.SHOW_TEXT)
      while (texts.nextNode()) {
        if (!pattern.test(texts.currentNode.data)) continue
        // Mutation observers run before the browser paints, so it still records when it first paints this
        // element.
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
      // This message arrives after the browser has painted the frame.
      requestAnimationFrame(() => port2.postMessage(undefined))
    })

  window.bench = {
    /** Returns when the first text was painted, and how many bytes of scripts had loaded by then. */
    async first() {
      const ms = await firstPaint
      const scripts = performance
        .getEntriesByType('resource')
        .filter(({ name, responseEnd }) => name.endsWith('.js') && responseEnd <= ms)
      const bytes = scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0)
      return { ms, bytes }
    },

    /** Sets `bench.tapped` to a promise: the time from the next tap until the element has been painted. */
    expectTap(selector) {
      const tap = new Promise(resolve =>
        addEventListener('pointerup', resolve, { capture: true, once: true }),
      )
      window.bench.tapped = waitUntil(() => document.querySelector(selector))
        .then(nextFrame)
        .then(async () => performance.now() - (await tap).timeStamp)
    },

    /** Measures the frames per second, and the long tasks that block rendering. */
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
