import type { DevicePosition, MarketType } from '@quorvex/api'
import { lawfulPosition, requiresGeoCheck } from '@quorvex/exchange/location'
import { useApi } from '@quorvex/frame/session'
import { sendOnce, useWrite } from '@quorvex/frame/writes'
import { type MutationMeta, useQueryClient } from '@tanstack/react-query'
import type { OrderKind, Placed } from './placed'

/** What the kinds of order differ in. */
type Order<Request, Trail> = {
  kind: OrderKind<Trail>
  marketType: (request: Request) => MarketType
  /** With the device's position when it is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<Placed>
  /** By what the player's records will show it. */
  trailOf: (request: Request) => Trail
  /** The service may push what becomes of it before it answers: until it has, no toast tells that. */
  narrate?: (request: Request) => () => void
  onPlaced: (answer: Placed, request: Request) => void
  itemOf?: (request: Request) => unknown
  meta?: MutationMeta
}

/** The one road of everything that risks the player's money: the location is checked, and it is sent once. */
export function useSendOrder<Request, Trail>(order: Order<Request, Trail>) {
  const queryClient = useQueryClient()
  const { playerId } = useApi()
  return useWrite({
    mutationFn: async (request: Request) => {
      const needsLocation = requiresGeoCheck(order.marketType(request))
      const location = needsLocation ? await lawfulPosition() : undefined
      const trail = order.trailOf(request)
      const endStory = order.narrate?.(request)
      return sendOnce({
        kind: order.kind,
        trail,
        playerId,
        known: order.kind.known(queryClient, trail),
        send: () => order.send(request, location),
      }).finally(endStory)
    },
    onSuccess: (answer, request) => order.onPlaced(answer ?? {}, request),
    itemOf: order.itemOf,
    meta: order.meta,
  })
}
