import type { DevicePosition, Id, MarketType, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { spend } from '@quorvex/exchange/payments'
import { type PaymentKind, useWrite } from '@quorvex/frame/writes'
import type { MutationKey, MutationMeta } from '@tanstack/react-query'

/** The response to an accepted order. Each endpoint omits some of these fields. */
type Placed = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

/** What differs between the kinds of orders. */
type Order<Request> = {
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paysAgain?: (request: Request) => PaymentKind
  /** For real money, the location is checked before sending. */
  marketType: (request: Request) => MarketType
  /** Gets the device's position if the order is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<Placed>
  /**
   * Suppresses the toasts about the order's outcome until the response arrives, because the push about it may
   * come first. Returns a function that ends this.
   */
  narrate?: (request: Request) => () => void
  onPlaced: (answer: Placed, request: Request) => void
  itemOf?: (request: Request) => unknown
  mutationKey?: MutationKey
  meta?: MutationMeta
}

/**
 * Sends an order of any kind. Requires the money gate's approval, and ignores further presses until the
 * response arrives.
 */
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
