import { remember, useRemembered } from '@quorvex/platform/remembered'

/** Players who asked for their tips back: the app no longer decides by itself that they know enough. */
const nameFor = (playerId: string) => `tips_kept:${playerId}`

export const keepTips = (playerId: string) => remember(nameFor(playerId), '1')

/** Undefined until the device has been asked. */
export function useTipsKept(playerId: string | undefined): boolean | undefined {
  const text = useRemembered(playerId && nameFor(playerId))
  return text === undefined ? undefined : text === '1'
}
