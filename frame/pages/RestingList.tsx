import { useIsFocused } from 'expo-router'
import { Activity, type ReactNode } from 'react'

/**
 * Holds a list of a page that others may cover. A browser takes a covered page out of its layout: a list
 * that measured itself there would find no height, and lose the place that the player comes back to.
 */
export function RestingList({ children }: { children: ReactNode }) {
  return <Activity mode={useIsFocused() ? 'visible' : 'hidden'}>{children}</Activity>
}
