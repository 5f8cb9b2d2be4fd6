import { openLayers } from '@quorvex/platform/openLayers'
import { type Href, useFocusEffect } from 'expo-router'
import { leaveFor } from './back/goBack'

/**
 * Redirects to another page. Unlike the router's `Redirect`, it returns to that page if it is already open.
 * Otherwise there would be two copies of the tabs, and each push would be handled and announced twice.
 */
export function LeadTo({ href }: { href: Href }) {
  useFocusEffect(() => {
    if (!openLayers.passBack()) leaveFor(href)
  })
  return null
}
