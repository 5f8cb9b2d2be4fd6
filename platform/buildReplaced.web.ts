/**
 * Calls the listener when a part of the app's code can't be loaded any more, because a newer build has
 * replaced it. Returns the function that unsubscribes.
 */
export function onBuildReplaced(listener: () => void): () => void {
  // Sent by `scripts/web/stageLoader.js`, which loads the parts.
  window.addEventListener('partgone', listener)
  return () => window.removeEventListener('partgone', listener)
}
