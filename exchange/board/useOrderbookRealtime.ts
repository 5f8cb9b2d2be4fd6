import { refresher, useSocket } from '@quorvex/frame/realtime'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { orderbookKey } from './queries'

/** Keeps one outcome's order book live, while the caller is on the screen. */
export function useOrderbookRealtime(hash: string | undefined) {
  const queryClient = useQueryClient()
  const { joinOrderbook, leaveOrderbook, onOrderbookStale } = useSocket()

  useEffect(() => {
    if (!hash) return
    const refresh = refresher(queryClient, orderbookKey(hash))
    const stopListening = onOrderbookStale(({ order_context_hash }) => {
      if (order_context_hash === hash) void refresh()
    })
    joinOrderbook(hash)
    return () => {
      stopListening()
      leaveOrderbook(hash)
    }
  }, [hash, queryClient, joinOrderbook, leaveOrderbook, onOrderbookStale])
}
