/**
 * This script is part of `index.html`. It loads the app's scripts, each after the scripts with the code that
 * it shares with others.
 */
;(() => {
  // Saved for `platform/openLayers`, because "Back" may be pressed before the app has started.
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
   * Fetches a script's text until that succeeds, or until the server says that the file is gone. This is
   * needed because a failed `<script>` element doesn't tell the reason, and the code that waits for the
   * script never retries.
   */
  const fetchUntilHere = async address => {
    for (;;) {
      try {
        const answer = await fetch(address)
        if (answer.ok) return add('script', { text: await answer.text() })
        if (answer.status === GONE) break
      } catch {
        // The network is down.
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
    // Each script runs after the shared code that it needs. `load` returns at once for a script that has
    // already run.
    for (const { file } of isInStage ? stages.slice(0, last + 1) : stages) await load(file)
    if (!isInStage) await load(address)
    // On a slow connection, fetching the app earlier would delay the first page.
    if (last === 0) preload(stages[1].file)
  }
  // Prevent the bundler's own loader, which doesn't know the stages, from replacing this one.
  Object.defineProperty(window, '__loadBundleAsync', { get: () => loadPart, set: () => undefined })
  // Not a `<script>` element in the page, because the browser wouldn't retry that.
  addEventListener('DOMContentLoaded', () => load('%APP%'))
})()
