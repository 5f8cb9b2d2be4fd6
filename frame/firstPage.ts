import { useIsRestoring } from '@tanstack/react-query'

let remove: (() => void) | undefined

/** A browser shows the board before the app is here. Gives the way to take that off the screen. */
export function firstPageStands(removal: () => void) {
  remove = removal
}

/** The app's own page has been drawn in the first one's place. */
export function firstPageIsOver() {
  remove?.()
  remove = undefined
}

/** On the first page nothing scrolls, so what is out of sight isn't drawn. */
export function useIsFirstPage(): boolean {
  return useIsRestoring()
}
