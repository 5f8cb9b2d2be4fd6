import { engagementKeys } from '@quorvex/exchange/engagements'
import { useSocket } from '@quorvex/frame/realtime'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'

/** Shows an invitation, a result or a contest that was called off once the player is told of it. */
export function useContestNews() {
  const queryClient = useQueryClient()
  const { onNotification } = useSocket()
  useEffect(
    () =>
      onNotification(({ data }) => {
        if (!data?.category.startsWith('contests.')) return
        const everything = { queryKey: engagementKeys.all }
        void queryClient.invalidateQueries(everything, { cancelRefetch: false })
      }),
    [queryClient, onNotification],
  )
}
