import { activateEvent } from '@quorvex/api'
import { useReadContestAnew } from '@quorvex/exchange/board'
import { useMe } from '@quorvex/frame/player'
import { useWrite } from '@quorvex/frame/writes'

export function useIsAdmin(): boolean {
  return useMe().data?.role === 'admin'
}

/** Opens the league's default markets on a game that has none. */
export function useActivateEvent() {
  const readAnew = useReadContestAnew()
  return useWrite({
    mutationFn: (eventId: string) => activateEvent(eventId),
    onSuccess: (_answer, eventId) => readAnew(eventId),
    meta: {
      success: 'Markets opened — they can take a moment to appear.',
      errorTitle: "Couldn't open markets",
    },
  })
}
