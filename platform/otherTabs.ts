/** Messages to and from the app's other tabs in the same browser. Phones have no tabs. */
export const otherTabs = {
  postSessionChange: () => {},
  onSessionChange: (_listener: () => void) => {},
}
