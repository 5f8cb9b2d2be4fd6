import { type DevicePosition, type MarketType, watchSession } from '@quorvex/api'
import { PORTFOLIO_KEY, type PortfolioBooks } from '@quorvex/exchange/books'
import { lawfulPosition, requiresGeoCheck } from '@quorvex/exchange/location'
import { useApi } from '@quorvex/frame/session'
import { sendOnce, tellDone, tellSilence, useWrite } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { type MutationMeta, useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import type { OrderKind, Placed } from './placed'

/** What the kinds of order differ in. */
type Order<Request, Trail> = {
  kind: OrderKind<Trail>
  marketType: (request: Request) => MarketType
  /** With the device's position when it is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<Placed>
  /** How the player's records will show it. */
  trailOf: (request: Request, books: PortfolioBooks | undefined) => Trail
  /** The service may push what becomes of it before it answers: until it has, no toast tells that. */
  narrate?: (request: Request) => () => void
  onPlaced: (answer: Placed, request: Request, isShown: boolean) => void
  onSettled?: () => void
  /** The screen tells the wait itself. Should it be closed by then, toasts do. */
  isShownWaiting?: boolean
  itemOf?: (request: Request) => unknown
  meta?: MutationMeta
}

/**
 * The one road of everything that risks the player's money: the location is checked, pushes leave
 * the story to whoever sent the order, and it ends only when it is known whether the order stands.
 */
export function useSendOrder<Request, Trail>(order: Order<Request, Trail>) {
  const { kind, isShownWaiting = false } = order
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  const [isUnanswered, setIsUnanswered] = useState(false)
  const watching = useWatching(isShownWaiting)

  const write = useWrite({
    mutationFn: async (request: Request) => {
      setIsUnanswered(false)
      const stillLasts = watchSession()
      const needsLocation = requiresGeoCheck(order.marketType(request))
      const location = needsLocation ? await lawfulPosition() : undefined

      const books = queryClient.getQueryData<PortfolioBooks>(PORTFOLIO_KEY)
      const trail = order.trailOf(request, books)
      const ends = [order.narrate?.(request)]
      try {
        return await sendOnce({
          kind,
          trail,
          playerId,
          stillLasts,
          known: books ? kind.knownIn(books, trail) : kind.isDated && [],
          // Not before: the player may be asked about an earlier one first, and keep this one back.
          send: () => {
            ends.push(watching.begin(stillLasts))
            return order.send(request, location)
          },
          onSilence: () => {
            setIsUnanswered(true)
            if (!isShownWaiting) tellSilence()
          },
        })
      } finally {
        for (const end of ends) end?.()
      }
    },
    onSuccess: (answer, request) => {
      const isShown = watching.isShown()
      order.onPlaced(answer, request, isShown)
      if (isShownWaiting && !isShown) void tellDone(kind, answer, watchSession())
    },
    onSettled: order.onSettled,
    itemOf: order.itemOf,
    meta: order.meta,
  })
  return { ...write, isUnanswered: write.isPending && isUnanswered }
}

const ON_ITS_WAY = 'Your order is on its way. We’ll tell you what becomes of it.'

/** Whether the player still looks at the screen that sent the order. */
function useWatching(tellsItself: boolean) {
  const isShown = useRef(false)
  const underWay = useRef(new Set<() => boolean>())
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
      // Whoever has signed in since has sent nothing.
      if (tellsItself && [...underWay.current].some(stillLasts => stillLasts())) {
        toast.info(ON_ITS_WAY)
      }
    }
  }, [tellsItself])
  return {
    isShown: () => isShown.current,
    begin: (stillLasts: () => boolean) => {
      if (tellsItself && !isShown.current) toast.info(ON_ITS_WAY)
      underWay.current.add(stillLasts)
      return () => void underWay.current.delete(stillLasts)
    },
  }
}
