/** Stands in the page: fetches the app, and each part of it with the code that it shares with others. */
;(() => {
  // "Back" may be pressed before the app is here.
  window.entryAtStart = history.state

  const stages = JSON.parse('%STAGES%')
  const GONE = 404
  const TRY_AGAIN_MS = 1_000

  const add = (name, properties) => {
    const element = Object.assign(document.createElement(name), properties)
    document.head.append(element)
    return element
  }
  const run = address =>
    new Promise((resolve, reject) => {
      const script = add('script', { src: address })
      script.onload = resolve
      script.onerror = reject
    })

  /**
   * A script doesn't tell why it failed, and whoever waits for a part can't ask again. So its text is asked for until
   * that is here, or known to be gone.
   */
  const fetchUntilHere = async address => {
    for (;;) {
      try {
        const answer = await fetch(address)
        if (answer.ok) return add('script', { text: await answer.text() })
        if (answer.status === GONE) break
      } catch {
        // There is no line.
      }
      await new Promise(resolve => setTimeout(resolve, TRY_AGAIN_MS))
    }
    delete loading[address]
    dispatchEvent(new Event('partgone'))
    throw new Error('A part of the app is gone.')
  }

  const loading = {}
  const load = address => {
    loading[address] ??= run(address).catch(() => fetchUntilHere(address))
    return loading[address]
  }
  const preload = address => add('link', { rel: 'preload', as: 'script', href: address })
  const loadPart = async address => {
    const last = stages.findIndex(({ parts }) => parts.includes(address))
    const isInStage = last >= 0
    preload(isInStage ? stages[last].file : address)
    // All come together, but each runs after what it needs: whoever asks for what has run gets it at once.
    for (const { file } of isInStage ? stages.slice(0, last + 1) : stages) await load(file)
    if (!isInStage) await load(address)
    // On a slow connection, fetching the app earlier would delay the first page.
    if (last === 0) preload(stages[1].file)
  }
  // The bundler's own loader knows nothing of stages.
  Object.defineProperty(window, '__loadBundleAsync', { get: () => loadPart, set: () => undefined })
  // A script that the page itself names is asked for only once.
  addEventListener('DOMContentLoaded', () => load('%APP%'))
})()
