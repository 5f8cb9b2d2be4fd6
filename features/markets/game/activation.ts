import { activateEvent } from '@quorvex/api'
import { useMe } from '@quorvex/frame/player'
import { useMutation, useQueryClient } from '@tanstack/react-query'

export function useIsAdmin(): boolean {
  return useMe().data?.role === 'admin'
}

/** Opens the league's default markets on a game that has none. */
export function useActivateEvent() {
  const queryClient = useQueryClient()
  return useMutation({
    mutationFn: (eventId: string) => activateEvent(eventId),
    onSuccess: (_answer, eventId) => {
      void queryClient.invalidateQueries({ queryKey: ['board'] })
      void queryClient.invalidateQueries({ queryKey: ['contest', 'event', eventId] })
    },
    meta: {
      success: 'Markets opened — they can take a moment to appear.',
      errorTitle: "Couldn't open markets",
    },
  })
}
