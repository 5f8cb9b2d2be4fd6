import { openBrowserAsync } from 'expo-web-browser'
import { Linking } from 'react-native'

/** Opens a page over the app, which waits beneath it. */
export async function openPage(address: string): Promise<void> {
  await openBrowserAsync(address)
}

/** Hands a link such as "mailto:…" to the program that the device has for it. */
export async function openElsewhere(link: string): Promise<void> {
  await Linking.openURL(link)
}
