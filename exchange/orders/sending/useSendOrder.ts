import type { DevicePosition, Id, MarketType, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { lawfulPosition, requiresGeoCheck } from '@quorvex/exchange/location'
import { useApi } from '@quorvex/frame/session'
import { type PaymentKind, sendPayment, useWrite } from '@quorvex/frame/writes'
import type { MutationKey, MutationMeta } from '@tanstack/react-query'

/** What the service answers to an order that stands. Its calls differ in what they leave out. */
type Placed = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

/** What the kinds of order differ in. */
type Order<Request> = {
  /** Absent for what can be done but once. */
  pays?: (request: Request) => PaymentKind
  marketType: (request: Request) => MarketType
  /** With the device's position when it is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<Placed>
  /** The service may push what becomes of it before it answers: until it has, no toast tells that. */
  narrate?: (request: Request) => () => void
  onPlaced: (answer: Placed, request: Request) => void
  itemOf?: (request: Request) => unknown
  mutationKey?: MutationKey
  meta?: MutationMeta
}

/**
 * The one road of everything that risks the player's money: it has been through the gate, the location is checked, and
 * it is sent once.
 */
export function useSendOrder<Request extends { pass: Pass }>(order: Order<Request>) {
  const { playerId } = useApi()
  return useWrite({
    mutationFn: async (request: Request) => {
      const needsLocation = requiresGeoCheck(order.marketType(request))
      const location = needsLocation ? await lawfulPosition() : undefined
      const endStory = order.narrate?.(request)
      const send = () => order.send(request, location)
      const sent = order.pays ? sendPayment(order.pays(request), playerId, send) : send()
      return sent.finally(() => endStory?.())
    },
    onSuccess: (answer, request) => order.onPlaced(answer ?? {}, request),
    pays: 'once',
    itemOf: order.itemOf,
    mutationKey: order.mutationKey,
    meta: order.meta,
  })
}
