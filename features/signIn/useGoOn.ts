import { leaveFor } from '@quorvex/frame'
import { useLocalSearchParams } from 'expo-router'
import { safeNextPath } from './nextPath'

/** Leaves the forms that stand over the app, for the page that asked for them. */
export function useGoOn(): () => void {
  const { next } = useLocalSearchParams<{ next?: string }>()
  return () => leaveFor(safeNextPath(next))
}
