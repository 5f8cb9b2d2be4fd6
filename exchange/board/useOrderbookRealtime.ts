import { useSocket } from '@quorvex/frame/realtime'
import { useEffect } from 'react'

/** Keeps one outcome's order book live, while the caller is on the screen. */
export function useOrderbookRealtime(hash: string | undefined) {
  const { joinOrderbook, leaveOrderbook } = useSocket()
  useEffect(() => {
    if (!hash) return
    joinOrderbook(hash)
    return () => leaveOrderbook(hash)
  }, [hash, joinOrderbook, leaveOrderbook])
}
