import { router, useLocalSearchParams, useNavigation } from 'expo-router'
import { safeNextPath } from './nextPath'
import { keptPlace } from './place'

/**
 * Leaves the forms that stand over the app: for the page that asked for them, else back to where the
 * player was, with all that was picked and typed there.
 */
export function useGoOn(): () => void {
  const { next } = useLocalSearchParams<{ next?: string }>()
  const root = useNavigation().getParent()
  return () => {
    if (!next && root?.canGoBack()) root.goBack()
    else router.dismissTo(safeNextPath(next ?? keptPlace()))
  }
}
