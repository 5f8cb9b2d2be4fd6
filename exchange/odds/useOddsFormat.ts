/*
 * Reads the player's odds format from the settings, as `pricePreference`.
 */
import { type OddsFormat, usePlayerSettings } from '@quorvex/frame/player'

export function useOddsFormat(): OddsFormat {
  return usePlayerSettings().pricePreference
}
