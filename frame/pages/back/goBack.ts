import { openLayers } from '@quorvex/platform/openLayers'
import { type Href, router } from 'expo-router'

/** Goes back one step: closes the latest sheet or step of a form, or else leaves the page. */
export function goBack(home: Href) {
  if (!openLayers.leaveLatest()) leavePage(home)
}

/** Returns to the previous page, or to `home` if the page was opened by a link. */
export function leavePage(home: Href) {
  if (openLayers.stepBack()) return
  if (router.canGoBack()) router.back()
  else router.replace(home)
}

/** Leaves a page that has served its purpose, such as a finished form. "Back" will skip it. */
export function leaveFor(next: Href) {
  openLayers.endPage()
  router.dismissTo(next)
}
