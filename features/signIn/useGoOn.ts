import { leaveFor } from '@quorvex/frame'
import { openLayers } from '@quorvex/platform/openLayers'
import { useLocalSearchParams, useNavigation } from 'expo-router'
import { safeNextPath } from './nextPath'

/**
 * Leaves the finished sign-in or profile forms: for the path in the `next` parameter, or else for the page
 * from which they were opened, in the state in which the player left it.
 */
export function useGoOn(): () => void {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const forms = useNavigation().getParent()
  return () => {
    openLayers.endPage()
    if (next === undefined && openLayers.stepBack()) return
    if (next === undefined && forms?.canGoBack()) return forms.goBack()
    leaveFor(safeNextPath(next))
  }
}
