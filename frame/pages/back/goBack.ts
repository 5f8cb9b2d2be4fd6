import { backNavigation } from '@quorvex/platform/backNavigation'
import { type Href, router } from 'expo-router'

/** Goes back one step: closes the latest sheet or step of a form, or else leaves the page. */
export function goBack(home: Href) {
  if (!backNavigation.closeLatestLayer()) leavePage(home)
}

/** Returns to the previous page, or to `home` if the page was opened by a link. */
export function leavePage(home: Href) {
  if (backNavigation.goToPreviousPage()) return
  if (router.canGoBack()) router.back()
  else router.replace(home)
}

/** Leaves a page that has served its purpose, such as a finished form. "Back" will skip it. */
export function replaceFinishedPage(href: Href) {
  backNavigation.skipCurrentPage()
  router.dismissTo(href)
}
