/**
 * The browser's history knows pages by their addresses. This gives one that has none an entry of its own,
 * so that "Back" leads out of it. A phone has no such history.
 */
export const historyEntry = {
  /** Called once, before there is a router. */
  begin: (): void => undefined,
  /** `takeBack` leads out of the page, and answers whether it did: a page beneath others stays. */
  add: (_takeBack: () => boolean): void => undefined,
  /** The page was left in another way. What else changes the history waits for it. */
  remove: (then?: () => void): void => then?.(),
  /** Nobody is left to take "Back". */
  forget: (): void => undefined,
}
