import { watchFront } from '@quorvex/ui'

let pageInSight: () => unknown = () => undefined

/** The shell alone knows which page is in sight. */
export function tellPage(find: () => unknown) {
  pageInSight = find
}

/**
 * Remembers where the player is. The answer tells whether they still are: the same page is in sight, and its
 * sheet hasn't been closed since.
 */
export function watchPlace(): () => boolean {
  const page = pageInSight()
  const isInFront = watchFront()
  return () => pageInSight() === page && isInFront()
}
