/**
 * The browser's history knows pages by their addresses. This gives what lies above a page, or in its place,
 * an entry of its own, so that "Back" leads out of it. A phone has no such history.
 */
export const historyEntry = {
  /** Called once, before there is a router. */
  begin: (): void => undefined,
  /** `leave` is called by "Back". Returns the way to tell that it was left in another way. */
  add:
    (_leave: () => void): (() => void) =>
    () =>
      undefined,
}
