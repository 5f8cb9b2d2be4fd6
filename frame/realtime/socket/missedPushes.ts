import { type Query, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { refresher } from '../cache/refresher'
import { useSocket } from './useSocket'

const ofRooms = ({ meta }: Query) => meta?.pushedTo === 'rooms'
const ofPlayer = ({ meta }: Query) => meta?.pushedTo === 'player'

/** Reads again what may have changed while nobody was told: mounted once, beside the screens. */
export function useMissedPushes() {
  const queryClient = useQueryClient()
  const { onOpen, registered } = useSocket()

  // Also at the start: the first reads leave before the connection is up.
  useEffect(
    () => onOpen(() => void queryClient.invalidateQueries({ predicate: ofRooms })),
    [queryClient, onOpen],
  )

  // Whoever leaves a page leaves its rooms, and may soon be back.
  useEffect(
    () =>
      queryClient.getQueryCache().subscribe(({ type, query }) => {
        if (type === 'observerRemoved' && ofRooms(query) && !query.isActive()) query.invalidate()
      }),
    [queryClient],
  )

  // The first reads leave before the service knows where to push, too.
  useEffect(() => {
    if (!registered) return
    for (const { queryKey } of queryClient.getQueryCache().findAll({ predicate: ofPlayer })) {
      void refresher(queryClient, queryKey)()
    }
  }, [queryClient, registered])
}
