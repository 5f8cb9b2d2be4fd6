import type { OddsFormat } from '@quorvex/features/trading/odds'
import { usePlayerSettings } from '@quorvex/frame/player'

/** How the player wants to read prices. */
export function useOddsFormat(): OddsFormat {
  return usePlayerSettings().pricePreference
}
