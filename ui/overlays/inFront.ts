import { useLayoutEffect } from 'react'

/** One object for each open sheet, the latest last. A sheet that is closed and opened again gets a new one. */
const openings: object[] = []

/** Registers a sheet from its opening until it begins to close. */
export function useIsOpening(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return
    const opening = {}
    openings.push(opening)
    return () => void openings.splice(openings.indexOf(opening), 1)
  }, [isOpen])
}

/**
 * Remembers which sheet is in front, if any. The returned function tells whether that hasn't changed: the
 * sheet is still open, or there is still none.
 */
export function watchFront(): () => boolean {
  const front = openings.at(-1)
  return () => (front ? openings.includes(front) : openings.length === 0)
}
