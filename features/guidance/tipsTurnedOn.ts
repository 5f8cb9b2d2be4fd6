import { storeText, useStoredText } from '@quorvex/platform/storedText'

/** Marks players who have turned tips on again. The app then no longer turns them off by itself. */
const storageKey = (playerId: string) => `tips_kept:${playerId}`

export const markTipsTurnedOn = (playerId: string) => storeText(storageKey(playerId), '1')

/** Undefined while it's read from the device's storage. */
export function useHasTurnedTipsOn(playerId: string | undefined): boolean | undefined {
  const text = useStoredText(playerId && storageKey(playerId))
  return text === undefined ? undefined : text === '1'
}
