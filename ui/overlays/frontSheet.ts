import { useLayoutEffect } from 'react'

/** One object for each open sheet, the latest last. A sheet that is closed and opened again gets a new one. */
const openSheets: object[] = []

/** Registers a sheet from its opening until it begins to close. */
export function useRegisterSheet(isOpen: boolean) {
  useLayoutEffect(() => {
    if (!isOpen) return
    const sheet = {}
    openSheets.push(sheet)
    return () => void openSheets.splice(openSheets.indexOf(sheet), 1)
  }, [isOpen])
}

/**
 * Remembers which sheet is in front, if any. The returned function tells whether that hasn't changed: the
 * sheet is still open, or there is still none.
 */
export function watchFrontSheet(): () => boolean {
  const frontSheet = openSheets.at(-1)
  return () => (frontSheet ? openSheets.includes(frontSheet) : openSheets.length === 0)
}
