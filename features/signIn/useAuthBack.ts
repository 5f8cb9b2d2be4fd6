import { goBack } from '@quorvex/frame'

/** One screen back; opened by a link, a sign-in screen has only the markets behind it. */
export function useAuthBack(): () => void {
  return () => goBack('/(tabs)/markets')
}
