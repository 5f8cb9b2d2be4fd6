/** A browser's "Back" leads through its history: nobody else may take it. */
export function onSystemBack(_goBack: () => void): () => void {
  return () => undefined
}
