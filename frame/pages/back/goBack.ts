import { openLayers } from '@quorvex/platform/openLayers'
import { type Href, router } from 'expo-router'

/** One step back, on the page or to where the player came from. */
export function goBack(home: Href) {
  if (!openLayers.leaveLatest()) leavePage(home)
}

/** To where the player came from; a page opened by a link has only `home` behind it. */
export function leavePage(home: Href) {
  if (openLayers.stepBack()) return
  if (router.canGoBack()) router.back()
  else router.replace(home)
}

/** Leads on from a page that is over, such as a finished form: "Back" leads past it. */
export function leaveFor(next: Href) {
  openLayers.endPage()
  router.dismissTo(next)
}
