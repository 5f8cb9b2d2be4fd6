import { useLayoutEffect } from 'react'

/** Each opening of a sheet that the player hasn't closed since, the latest last. */
const openings: object[] = []

/** Counts a sheet from its opening to the moment it begins to close. */
export function useIsOpening(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return
    const opening = {}
    openings.push(opening)
    return () => void openings.splice(openings.indexOf(opening), 1)
  }, [isOpen])
}

/**
 * Remembers what the player has in front: a sheet, or the page without any. The answer tells whether that sheet
 * hasn't been closed since, or whether none has opened over the page.
 */
export function watchFront(): () => boolean {
  const front = openings.at(-1)
  return () => (front ? openings.includes(front) : openings.length === 0)
}
