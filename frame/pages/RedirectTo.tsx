import { backNavigation } from '@quorvex/platform/backNavigation'
import { type Href, useFocusEffect } from 'expo-router'
import { replaceFinishedPage } from './back/goBack'

/**
 * Redirects to another page. Unlike the router's `Redirect`, it returns to that page if it is already open.
 * Otherwise there would be two copies of the tabs, and each push would be handled and announced twice.
 */
export function RedirectTo({ href }: { href: Href }) {
  useFocusEffect(() => {
    if (!backNavigation.skipRedirect()) replaceFinishedPage(href)
  })
  return null
}
