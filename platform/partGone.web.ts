const GONE = 404

/** Tells when a part of the app is asked for that a newer build has replaced. Returns the way to stop. */
export function onPartGone(tell: () => void): () => void {
  const look = ({ target }: Event) => {
    const isPart = target instanceof HTMLScriptElement && target.src.startsWith(location.origin)
    if (!isPart) return
    // Lost on the way, it comes with the next press.
    fetch(target.src, { cache: 'no-store' }).then(
      ({ status }) => status === GONE && tell(),
      () => undefined,
    )
  }
  // Such an error stays with its script: on the way there it can be heard.
  window.addEventListener('error', look, { capture: true })
  return () => window.removeEventListener('error', look, { capture: true })
}
