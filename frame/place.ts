import { watchFront } from '@quorvex/ui'

let pageInSight: () => unknown = () => undefined

/** Sets the function that returns the current page. Only the shell has access to it. */
export function tellPage(find: () => unknown) {
  pageInSight = find
}

/**
 * Returns a check whether the player is still where they are now: on the same page, and without
 * having closed the sheet that is open.
 */
export function watchPlace(): () => boolean {
  const page = pageInSight()
  const isInFront = watchFront()
  return () => pageInSight() === page && isInFront()
}
