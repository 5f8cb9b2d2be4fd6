import type { DevicePosition, Id, MarketType, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { spend } from '@quorvex/exchange/payments'
import { type PaymentKind, useWrite } from '@quorvex/frame/writes'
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
  /** For what pays again each time it is sent: not for what can be done but once. */
  paysAgain?: (request: Request) => PaymentKind
  /** Practice may be traded anywhere. */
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

/** The one road of every order: it has been through the gate, and is sent once. */
export function useSendOrder<Request extends { pass: Pass }>(order: Order<Request>) {
  return useWrite({
    mutationFn: (request: Request, sender) => {
      const spending = {
        marketType: order.marketType(request),
        paysAgain: order.paysAgain?.(request),
        shownIn: 'in your portfolio',
      }
      return spend(sender, spending, location => {
        const endStory = order.narrate?.(request)
        return order.send(request, location).finally(() => endStory?.())
      })
    },
    onSuccess: (answer, request) => order.onPlaced(answer ?? {}, request),
    pays: 'once',
    itemOf: order.itemOf,
    mutationKey: order.mutationKey,
    meta: order.meta,
  })
}
