/**
 * This script is part of `index.html`. It loads the app's scripts, each after the scripts with the code that
 * it shares with others.
 */
;(() => {
  // Saved for `platform/backNavigation`, because "Back" may be pressed before the app has started.
  window.entryAtStart = history.state

  const stages = JSON.parse('%STAGES%')
  const NOT_FOUND = 404
  const RETRY_MS = 1_000

  const addToHead = (name, properties) => {
    const element = Object.assign(document.createElement(name), properties)
    document.head.append(element)
    return element
  }
  const runScript = url =>
    new Promise((resolve, reject) => {
      const script = addToHead('script', { src: url })
      script.onload = resolve
      script.onerror = reject
    })

  /**
   * Fetches a script's text until that succeeds, or until the server says that the file is gone. This is
   * needed because a failed `<script>` element doesn't tell the reason, and the code that waits for the
   * script never retries.
   */
  const fetchUntilLoaded = async url => {
    for (;;) {
      try {
        const response = await fetch(url)
        if (response.ok) return addToHead('script', { text: await response.text() })
        if (response.status === NOT_FOUND) break
      } catch {
        // The network is down.
      }
      await new Promise(resolve => setTimeout(resolve, RETRY_MS))
    }
    delete loading[url]
    dispatchEvent(new Event('partgone'))
    throw new Error('A part of the app is gone.')
  }

  const loading = {}
  const load = url => {
    loading[url] ??= runScript(url).catch(() => fetchUntilLoaded(url))
    return loading[url]
  }
  const preload = url => addToHead('link', { rel: 'preload', as: 'script', href: url })
  const loadWithSharedCode = async url => {
    const stageIndex = stages.findIndex(({ parts }) => parts.includes(url))
    const isInStage = stageIndex >= 0
    preload(isInStage ? stages[stageIndex].file : url)
    // Each script runs after the shared code that it needs. `load` returns at once for a script that has
    // already run.
    for (const { file } of isInStage ? stages.slice(0, stageIndex + 1) : stages) await load(file)
    if (!isInStage) await load(url)
    // On a slow connection, fetching the app earlier would delay the first page.
    if (stageIndex === 0) preload(stages[1].file)
  }
  // Prevent the bundler's own loader, which doesn't know the stages, from replacing this one.
  Object.defineProperty(window, '__loadBundleAsync', {
    get: () => loadWithSharedCode,
    set: () => undefined,
  })
  // Not a `<script>` element in the page, because the browser wouldn't retry that.
  addEventListener('DOMContentLoaded', () => load('%APP%'))
})()
