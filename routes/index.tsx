import { Redirect } from 'expo-router'

/** Browsing needs no account: the app opens on the markets. */
export default function Index() {
  return <Redirect href="/(tabs)/markets" />
}
