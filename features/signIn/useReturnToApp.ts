import { replaceFinishedPage } from '@quorvex/frame'
import { backNavigation } from '@quorvex/platform/backNavigation'
import { useLocalSearchParams, useNavigation } from 'expo-router'
import { safeNextPath } from './nextPath'

/**
 * Leaves the finished sign-in or profile forms: for the path in the `next` parameter, or else for the page
 * from which they were opened, in the state in which the player left it.
 */
export function useReturnToApp(): () => void {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const forms = useNavigation().getParent()
  return () => {
    backNavigation.skipCurrentPage()
    if (next === undefined && backNavigation.goToPreviousPage()) return
    if (next === undefined && forms?.canGoBack()) return forms.goBack()
    replaceFinishedPage(safeNextPath(next))
  }
}
