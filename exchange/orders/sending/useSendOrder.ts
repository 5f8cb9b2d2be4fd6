import { ApiError, type DevicePosition, type MarketType, UnansweredError } from '@quorvex/api'
import { narrateOrders, narrateOutcome } from '@quorvex/exchange/books'
import { lawfulPosition, requiresGeoCheck } from '@quorvex/exchange/location'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { type MutationMeta, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { findOrder, LEAST_PATIENCE_MS, markSent, type Placed } from './findOrder'
import type { Sought } from './ordersInBooks'
import { keepUnanswered } from './unansweredOrders'

/** What the kinds of order differ in. */
type Kind<Request> = {
  marketType: (request: Request) => MarketType
  /** With the device's position when it is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<Placed>
  /** How the books show it. */
  sought: (request: Request) => Sought
  onPlaced: (answer: Placed, request: Request, isShown: boolean) => void
  onSettled?: () => void
  /** The screen tells the wait itself. Should it be closed by then, toasts do, with these words. */
  placed?: string
  itemOf?: (request: Request) => unknown
  meta?: MutationMeta
}

export const ORDER_PLACED = 'Your order was placed.'
export const NOT_PLACED =
  'The connection broke, and your order didn’t get through. Nothing was spent.'

/**
 * The one road of everything that risks the player's money: the location is checked, pushes leave
 * the story to whoever sent the order, and when the answer gets lost, the books tell whether it
 * stands. It fails only when it doesn't, so that it can be sent again.
 */
export function useSendOrder<Request>(kind: Kind<Request>) {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  const [isUnanswered, setIsUnanswered] = useState(false)
  const watching = useWatching(kind.placed !== undefined)

  const write = useWrite({
    mutationFn: async (request: Request) => {
      setIsUnanswered(false)
      const needsLocation = requiresGeoCheck(kind.marketType(request))
      const location = needsLocation ? await lawfulPosition() : undefined

      const sought = kind.sought(request)
      const order = markSent(queryClient, sought)
      const ends = [narrate(queryClient, sought), keepUnanswered(order, playerId), watching.begin()]
      const sentAt = Date.now()
      try {
        return await kind.send(request, location)
      } catch (failure) {
        // The service's own no to an order comes as an answer. Any other failure may hide a yes.
        if (!(failure instanceof ApiError)) throw failure
        const isLost = failure instanceof UnansweredError
        setIsUnanswered(isLost)
        if (isLost && !kind.placed) toast.info('No answer yet. We’re checking if it went through.')
        // A service that was slow to answer may be as slow to do its work.
        const patienceMs = isLost ? Math.max(LEAST_PATIENCE_MS, Date.now() - sentAt) : 0
        const found = await findOrder(queryClient, order, patienceMs)
        if (found) return found
        throw isLost ? new Error(NOT_PLACED) : failure
      } finally {
        for (const end of ends) end()
      }
    },
    onSuccess: (answer, request) => {
      const isShown = watching.isShown()
      kind.onPlaced(answer, request, isShown)
      if (kind.placed && !isShown) toast.success(kind.placed)
    },
    onSettled: kind.onSettled,
    itemOf: kind.itemOf,
    meta: kind.meta,
  })
  return { ...write, isUnanswered: write.isPending && isUnanswered }
}

/** Whether the player still looks at the screen that sent the order. */
function useWatching(tellsItself: boolean) {
  const isShown = useRef(false)
  const underWay = useRef(0)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
      if (tellsItself && underWay.current > 0) {
        toast.info('Your order is on its way. We’ll tell you what becomes of it.')
      }
    }
  }, [tellsItself])
  return {
    isShown: () => isShown.current,
    begin: () => {
      underWay.current += 1
      return () => {
        underWay.current -= 1
      }
    },
  }
}

/** The service may push what becomes of an order before it answers. */
function narrate(queryClient: QueryClient, sought: Sought): () => void {
  if (sought.kind === 'acceptance') return narrateOrders(queryClient, [sought.orderId])
  return sought.kind === 'parlay' ? () => undefined : narrateOutcome(sought.hash)
}
