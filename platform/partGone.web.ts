/** Tells when a part of the app is asked for that a newer build has replaced. Returns the way to stop. */
export function onPartGone(tell: () => void): () => void {
  // Whatever loads the parts says so.
  window.addEventListener('partgone', tell)
  return () => window.removeEventListener('partgone', tell)
}
