import { NativeModules } from 'react-native'

/** The app shows pages of banks and payment providers, which would still know the last player. */
export function forgetVisits(): void {
  NativeModules.Networking.clearCookies(() => undefined)
}
