import { remember, useRemembered } from '@quorvex/platform/remembered'

/** Marks players who have turned tips on again. The app then no longer turns them off by itself. */
const nameFor = (playerId: string) => `tips_kept:${playerId}`

export const keepTips = (playerId: string) => remember(nameFor(playerId), '1')

/** Undefined while it's read from the device's storage. */
export function useTipsKept(playerId: string | undefined): boolean | undefined {
  const text = useRemembered(playerId && nameFor(playerId))
  return text === undefined ? undefined : text === '1'
}
