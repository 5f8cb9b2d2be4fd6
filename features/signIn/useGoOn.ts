import { leaveFor } from '@quorvex/frame'
import { openLayers } from '@quorvex/platform/openLayers'
import { useLocalSearchParams, useNavigation } from 'expo-router'
import { safeNextPath } from './nextPath'

/** Leaves the forms that stand over the app, for the page beneath them, as it was left. */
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
