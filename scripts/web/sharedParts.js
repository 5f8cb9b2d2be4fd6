/** Runs before the scripts: fetches a part of the app after the code that it shares with others. */
;(() => {
  const stages = JSON.parse('%STAGES%')
  const loading = {}
  const load = address => {
    loading[address] ??= new Promise((resolve, reject) => {
      const script = document.createElement('script')
      script.onload = resolve
      script.onerror = () => {
        // Lost on the way, it is asked for again by the next part.
        delete loading[address]
        script.remove()
        reject(new Error('A part of the app could not be loaded.'))
      }
      script.src = address
      document.head.append(script)
    })
    return loading[address]
  }
  const loadPart = async address => {
    for (const { shared, parts } of stages) {
      await load(shared)
      if (parts.includes(address)) break
    }
    return load(address)
  }
  // The bundler's own loader knows nothing of stages.
  Object.defineProperty(window, '__loadBundleAsync', { get: () => loadPart, set: () => undefined })
})()
