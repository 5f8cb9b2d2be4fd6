import type { OrderContextHash } from '@quorvex/api'
import { useOrderbook, useOrderbookRealtime } from '@quorvex/exchange/board'
import { useAfterInteractions } from '@quorvex/frame'

/** The traded outcome's book, kept live. The ticket opens first, and asks then. */
export function useLiveBook(hash: OrderContextHash) {
  const isAtRest = useAfterInteractions()
  const asked = isAtRest ? hash : undefined
  useOrderbookRealtime(asked)
  return useOrderbook(asked).data
}
