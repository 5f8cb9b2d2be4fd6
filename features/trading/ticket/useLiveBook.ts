import type { OrderContextHash } from '@quorvex/api'
import { useOrderbook } from '@quorvex/exchange/board'
import { useAfterInteractions } from '@quorvex/frame'

/** The traded outcome's book, kept live. The ticket opens first, and asks then. */
export function useLiveBook(hash: OrderContextHash) {
  const isAtRest = useAfterInteractions()
  return useOrderbook(isAtRest ? hash : undefined).data
}
