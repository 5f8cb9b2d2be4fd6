/** Stands in the page: fetches the app, and each part of it with the code that it shares with others. */
;(() => {
  // "Back" may be pressed before the app is here.
  window.entryAtStart = history.state

  const stages = JSON.parse('%STAGES%')
  const GONE = 404
  const TRY_AGAIN_MS = 1_000
  const LONGEST_SILENCE_MS = 10_000
  const LISTEN_EACH_MS = 500

  let heardAt = 0
  const hear = () => {
    heardAt = performance.now()
  }
  // Of a script nothing is told before all of it has come.
  new PerformanceObserver(list => {
    if (list.getEntries().some(({ name }) => name.startsWith(location.origin))) hear()
  }).observe({ type: 'resource' })
  /** A slow line may take its time, but one on which nothing comes for so long has lost the request. */
  const inSilence = act => {
    const begunAt = performance.now()
    const listening = setInterval(() => {
      if (performance.now() - Math.max(begunAt, heardAt) < LONGEST_SILENCE_MS) return
      clearInterval(listening)
      act()
    }, LISTEN_EACH_MS)
    return listening
  }

  const add = code => {
    const script = Object.assign(document.createElement('script'), code)
    document.head.append(script)
    return script
  }
  const ask = address =>
    new Promise(resolve => {
      const request = new XMLHttpRequest()
      const listening = inSilence(() => {
        request.abort()
        // Requests that are lost keep others from leaving. Before the app shows anything, it has no other ones to lose.
        if (!document.getElementById('root').textContent) window.stop()
      })
      request.onprogress = () => (isHere.has(address) ? request.abort() : hear())
      request.onloadend = () => {
        clearInterval(listening)
        resolve(request)
      }
      // Under the same address the browser would wait for the request that was lost.
      request.open('GET', `${address}?${Date.now()}`)
      request.send()
    })
  /** Whoever waits for a part can't ask again. So it is asked for until it is here, or known to be gone. */
  const askUntilHere = async address => {
    for (;;) {
      const { status, responseText } = await ask(address)
      if (isHere.has(address)) return
      if (status === 200) return add({ text: responseText })
      if (status === GONE) {
        delete loading[address]
        dispatchEvent(new Event('partgone'))
        throw new Error('A part of the app is gone.')
      }
      await new Promise(resolve => setTimeout(resolve, TRY_AGAIN_MS))
    }
  }

  const loading = {}
  /** What has come by its first request, be it after a second one was sent. */
  const isHere = new Set()
  const load = address => {
    loading[address] ??= new Promise((resolve, reject) => {
      const script = add({ src: address })
      const askAgain = () => {
        clearInterval(listening)
        script.onerror = null
        askUntilHere(address).then(resolve, reject)
      }
      const listening = inSilence(askAgain)
      script.onerror = askAgain
      script.onload = () => {
        clearInterval(listening)
        isHere.add(address)
        resolve()
      }
    })
    return loading[address]
  }
  // Together: on a line that has lost them all, each would wait anew. They only define what runs later.
  const loadPart = address => {
    const last = stages.findIndex(({ parts }) => parts.includes(address))
    const needed = last < 0 ? stages : stages.slice(0, last + 1)
    return Promise.all([...needed.map(({ shared }) => shared), address].map(load))
  }
  // The bundler's own loader knows nothing of stages.
  Object.defineProperty(window, '__loadBundleAsync', { get: () => loadPart, set: () => undefined })
  // A script that the page itself names is asked for only once.
  addEventListener('DOMContentLoaded', () => load('%APP%'))
})()
