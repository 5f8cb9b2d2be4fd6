import { type Href, router } from 'expo-router'

/** Back to where the player came from; a page opened by a link has only `home` behind it. */
export function goBack(home: Href) {
  if (router.canGoBack()) router.back()
  else router.replace(home)
}
