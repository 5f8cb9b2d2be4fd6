import { watchFrontSheet } from '@quorvex/ui'

let getCurrentPage: () => unknown = () => undefined

/** Sets the function that returns the current page. Only the shell has access to it. */
export function setCurrentPageGetter(getPage: () => unknown) {
  getCurrentPage = getPage
}

/**
 * Returns a check whether the player is still where they are now: on the same page, and without
 * having closed the sheet that is open.
 */
export function createPageCheck(): () => boolean {
  const page = getCurrentPage()
  const isInFront = watchFrontSheet()
  return () => getCurrentPage() === page && isInFront()
}
