import { type OddsFormat, usePlayerSettings } from '@quorvex/frame/player'

/** How the player wants to read prices. */
export function useOddsFormat(): OddsFormat {
  return usePlayerSettings().pricePreference
}
