import { openBrowserAsync } from 'expo-web-browser'
import { Linking } from 'react-native'

/** Opens a web page in a browser window over the app. */
export async function openWebPage(url: string): Promise<void> {
  await openBrowserAsync(url)
}

/** Opens a link such as "mailto:…" in the app that the device has for it. */
export async function openInOtherApp(link: string): Promise<void> {
  await Linking.openURL(link)
}
