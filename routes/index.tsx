import { Redirect } from 'expo-router'

/** The app opens on the markets page, because browsing needs no account. */
export default function Index() {
  return <Redirect href="/(tabs)/markets" />
}
