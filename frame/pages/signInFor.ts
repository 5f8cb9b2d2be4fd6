import { router } from 'expo-router'

/** To the sign-in, which leads back to the page. */
export function signInFor(next: string) {
  router.push({ pathname: '/(auth)/sign-in', params: { next } })
}
