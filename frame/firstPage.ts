import { useIsRestoring } from '@tanstack/react-query'

let remove: (() => Promise<void>) | undefined

/**
 * Sets the function that removes the first page. In a browser, that page shows the
 * board while the app is still loading.
 */
export function setFirstPageRemoval(removal: () => Promise<void>) {
  remove = removal
}

/** Removes the first page, because the app has rendered its own page beneath it. */
export function removeFirstPage() {
  void remove?.()
  remove = undefined
}

/**
 * Whether the component is part of the first page, which must appear quickly and therefore fetches nothing.
 * That page is wrapped in an `IsRestoringProvider`, which makes the query library neither fetch nor
 * subscribe. Nothing else in the app uses that provider.
 */
export function useIsFirstPage(): boolean {
  return useIsRestoring()
}
