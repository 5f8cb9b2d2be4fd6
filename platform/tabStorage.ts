/** What outlives a reload of the page, for as long as its tab is open. An app is never reloaded. */
export const tabStorage = {
  getItem: (_key: string): string | null => null,
  setItem(_key: string, _text: string) {},
  removeItem(_key: string) {},
}
