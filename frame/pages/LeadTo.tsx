import { type Href, router, useFocusEffect } from 'expo-router'

/**
 * Leads on to another address. Unlike `Redirect` it goes back to where that address is open already:
 * a second set of tabs would listen and announce everything twice.
 */
export function LeadTo({ href }: { href: Href }) {
  useFocusEffect(() => router.dismissTo(href))
  return null
}
