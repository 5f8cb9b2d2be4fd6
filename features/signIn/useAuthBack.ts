import { router } from 'expo-router'

/** One screen back; opened by a link, a sign-in screen has only the markets behind it. */
export function useAuthBack(): () => void {
  return () => (router.canGoBack() ? router.back() : router.replace('/(tabs)/markets'))
}
