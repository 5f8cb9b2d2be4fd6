import type { OrderContextHash } from '@quorvex/api'
import { useOrderbook } from '@quorvex/exchange/board'
import { useAfterInteractions } from '@quorvex/frame'

/** Returns the live order book of an outcome. Loads it once the app is idle, so that the ticket opens fast. */
export function useLiveOrderBook(hash: OrderContextHash) {
  const isIdle = useAfterInteractions()
  return useOrderbook(isIdle ? hash : undefined).data
}
