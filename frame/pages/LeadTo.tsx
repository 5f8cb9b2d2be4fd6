import { openLayers } from '@quorvex/platform/openLayers'
import { type Href, useFocusEffect } from 'expo-router'
import { leaveFor } from './back/goBack'

/**
 * Leads on to another address. Unlike `Redirect` it goes back to where that address is open already:
 * a second set of tabs would listen and announce everything twice.
 */
export function LeadTo({ href }: { href: Href }) {
  useFocusEffect(() => {
    if (!openLayers.passBack()) leaveFor(href)
  })
  return null
}
