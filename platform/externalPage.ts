import { dismissBrowser, openBrowserAsync } from 'expo-web-browser'
import { AppState, Platform } from 'react-native'

export type PageColors = { toolbarColor?: string; controlsColor?: string }

/** "blocked": the browser only opens a window when the player presses something. */
export type PageResult = 'closed' | 'blocked'

/** Opens an external page over the app, and resolves when the page has been closed. */
export async function showPage(url: string, colors: PageColors = {}): Promise<PageResult> {
  let resolveReturned = () => {}
  const returned = new Promise<void>(resolve => {
    resolveReturned = resolve
  })
  const appState = AppState.addEventListener(
    'change',
    state => state === 'active' && resolveReturned(),
  )
  try {
    await openBrowserAsync(url, { ...colors, dismissButtonStyle: 'done' })
    // On Android, `openBrowserAsync` already resolves when the page has opened.
    if (Platform.OS === 'android') await returned
  } finally {
    appState.remove()
  }
  return 'closed'
}

/** Closes the external page. Has no effect on Android, where only the player can close it. */
export async function hidePage(): Promise<void> {
  await dismissBrowser()
}
