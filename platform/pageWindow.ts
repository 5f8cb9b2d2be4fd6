import { dismissBrowser, openBrowserAsync } from 'expo-web-browser'
import { AppState, Platform } from 'react-native'

export type PageLook = { toolbarColor?: string; controlsColor?: string }

/** "blocked" when the browser lets no window open before the player presses for it. */
export type PageEnd = 'closed' | 'blocked'

/** Shows an outside page over the app, and tells when it is gone. */
export async function showPage(address: string, look: PageLook = {}): Promise<PageEnd> {
  let comeBack = () => {}
  const returned = new Promise<void>(resolve => {
    comeBack = resolve
  })
  const appState = AppState.addEventListener('change', state => state === 'active' && comeBack())
  try {
    await openBrowserAsync(address, { ...look, dismissButtonStyle: 'done' })
    // Android answers as soon as the page is open.
    if (Platform.OS === 'android') await returned
  } finally {
    appState.remove()
  }
  return 'closed'
}

/** Android can't: there the player closes the page. */
export async function hidePage(): Promise<void> {
  await dismissBrowser()
}
