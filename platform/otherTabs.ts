/** The app's other tabs in the same browser. A phone has none. */
export const otherTabs = {
  tellSessionChange: () => {},
  onSessionChange: (_listener: () => void) => {},
}
