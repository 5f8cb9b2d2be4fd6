import type { AnchorType } from '@quorvex/api'
import { useSocket } from '@quorvex/frame/realtime'
import { useEffect } from 'react'

/** Has the service tell what others write and like in a thread, for as long as the caller shows it. */
export function useThreadRoom(type: AnchorType, key: string) {
  const { joinThread, leaveThread } = useSocket()
  useEffect(() => {
    joinThread(type, key)
    return () => leaveThread(type, key)
  }, [type, key, joinThread, leaveThread])
}
