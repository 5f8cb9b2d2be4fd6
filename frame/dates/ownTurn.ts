const place = Math.random()

/**
 * A game begins, the service is back: thousands of apps learn of it in the same instant. Each waits for a
 * turn of its own within the time, so that they don't all ask at once.
 */
export function ownTurn(withinMs: number): number {
  return place * withinMs
}
