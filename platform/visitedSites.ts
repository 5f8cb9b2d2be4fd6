import { type TurboModule, TurboModuleRegistry } from 'react-native'

/** What sends the app's own requests, and has its cookies in one jar with those of the pages that the app shows. */
type Networking = TurboModule & { clearCookies: (onEnd: () => void) => void }

/** The app shows pages of banks and payment providers, which would still know the last player. */
export function forgetVisits(): void {
  TurboModuleRegistry.get<Networking>('Networking')?.clearCookies(() => undefined)
}
