import { useIsRestoring } from '@tanstack/react-query'

let remove: (() => Promise<void>) | undefined

/** A browser shows the board before the app is here. Gives the way to take that off the screen. */
export function firstPageStands(removal: () => Promise<void>) {
  remove = removal
}

/** The app's own page has been drawn in the first one's place. */
export function firstPageIsOver() {
  void remove?.()
  remove = undefined
}

/**
 * The first page has to be quick: it draws what is in sight. The library is told there that its cache is being restored,
 * and so neither reads nor follows anything; nowhere else is it.
 */
export function useIsFirstPage(): boolean {
  return useIsRestoring()
}
