import { type TurboModule, TurboModuleRegistry } from 'react-native'

/** React Native's module for requests. The pages that the app shows use the same cookies. */
type Networking = TurboModule & { clearCookies: (onDone: () => void) => void }

/**
 * Deletes the cookies of all web pages that the app has shown. Otherwise, banks and payment providers would
 * still recognise a player who has signed out.
 */
export function clearSiteCookies(): void {
  TurboModuleRegistry.get<Networking>('Networking')?.clearCookies(() => undefined)
}
