/** Stands in the page: fetches the app, and each part of it with the code that it shares with others. */
;(() => {
  // "Back" may be pressed before the app is here.
  window.entryAtStart = history.state

  const stages = JSON.parse('%STAGES%')
  const GONE = 404
  const TRY_AGAIN_MS = 1_000
  const LISTEN_AFTER_MS = 5_000
  /** A slow line may take its time, and stand still. One on which nothing comes for so long has lost the request. */
  const LONGEST_SILENCE_MS = 15_000
  const LOOK_EACH_MS = 500

  let heardAt = 0
  const hear = () => {
    heardAt = performance.now()
  }
  const pause = ms => new Promise(resolve => setTimeout(resolve, ms))
  const isShown = () => document.getElementById('root').textContent !== ''

  const add = (name, properties) => {
    const element = Object.assign(document.createElement(name), properties)
    document.head.append(element)
    return element
  }
  /**
   * Requests that are lost keep others from leaving. Before the app shows anything, it has no other ones to lose: all
   * end, and what the page fetches ahead leaves again side by side.
   */
  const beginAnew = () => {
    window.stop()
    for (const link of document.querySelectorAll('link[fetchpriority]')) {
      link.replaceWith(link.cloneNode())
    }
  }
  const ask = address =>
    new Promise(resolve => {
      const request = new XMLHttpRequest()
      const looking = setInterval(() => {
        if (performance.now() - heardAt < LONGEST_SILENCE_MS) return
        request.abort()
        if (!isShown()) beginAnew()
      }, LOOK_EACH_MS)
      request.onprogress = hear
      request.onloadend = () => {
        clearInterval(looking)
        resolve(request)
      }
      request.open('GET', address)
      request.send()
    })
  /**
   * Whoever waits for a part can't ask again. So it is asked for until it is here, or known to be gone. Of a script
   * nothing is told before all of it has come, but the browser lets others hear what comes from the same address.
   * Once it is lost they would wait with it: then another address is asked, unless all have ended.
   */
  const askUntilHere = async address => {
    for (let asked = address; ; asked = isShown() ? `${address}?${Date.now()}` : address) {
      const { status, responseText } = await ask(asked)
      if (status === GONE) {
        delete loading[address]
        dispatchEvent(new Event('partgone'))
        throw new Error('A part of the app is gone.')
      }
      // What was heard to its end is about to run by itself.
      await pause(TRY_AGAIN_MS)
      if (isHere.has(address)) return
      if (status === 200) return add('script', { text: responseText })
      hear()
    }
  }

  const loading = {}
  const isHere = new Set()
  const load = address => {
    loading[address] ??= new Promise((resolve, reject) => {
      hear()
      const script = add('script', { src: address })
      const listen = () => {
        clearTimeout(waiting)
        script.onerror = null
        askUntilHere(address).then(resolve, reject)
      }
      const waiting = setTimeout(listen, LISTEN_AFTER_MS)
      script.onerror = listen
      script.onload = () => {
        clearTimeout(waiting)
        isHere.add(address)
        hear()
        resolve()
      }
    })
    return loading[address]
  }
  const loadPart = async address => {
    const last = stages.findIndex(({ parts }) => parts.includes(address))
    const isInStage = last >= 0
    if (!isInStage) add('link', { rel: 'preload', as: 'script', href: address })
    // All come together, but each runs after what it needs: whoever asks for what has run gets it at once.
    for (const { file } of isInStage ? stages.slice(0, last + 1) : stages) await load(file)
    if (!isInStage) await load(address)
  }
  // The bundler's own loader knows nothing of stages.
  Object.defineProperty(window, '__loadBundleAsync', { get: () => loadPart, set: () => undefined })
  // A script that the page itself names is asked for only once.
  addEventListener('DOMContentLoaded', () => load('%APP%'))
})()
