import { activateEvent } from '@quorvex/api'
import { useMe } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'

export function useIsAdmin(): boolean {
  return useMe().data?.role === 'admin'
}

/** Opens the league's default markets on a game that has none. */
export function useActivateEvent() {
  return useWrite({
    mutationFn: (eventId: string) => activateEvent(eventId),
    meta: {
      changes: 'markets',
      success: 'Markets opened — they can take a moment to appear.',
      errorTitle: "Couldn't open markets",
    },
  })
}
