import { goBack } from '@quorvex/frame'

/** Goes back one screen, or to the markets if the sign-in screen was opened by a link. */
export function useAuthBack(): () => void {
  return () => goBack('/(tabs)/markets')
}
