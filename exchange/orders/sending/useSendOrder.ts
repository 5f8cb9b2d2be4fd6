import type { DevicePosition, Id, MarketType, PortfolioEntry, PortfolioParlay } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { sendPaidWrite } from '@quorvex/exchange/payments'
import { type PaymentKind, useWrite } from '@quorvex/frame/writes'
import type { MutationKey, MutationMeta } from '@tanstack/react-query'

/** The response to an accepted order. Each endpoint omits some of these fields. */
type PlacedResponse = {
  order_context_hash?: string
  portfolio_entry?: PortfolioEntry | null
  order_context?: { order_ids?: Id[] }
  parlay?: PortfolioParlay
}

/** What differs between the kinds of orders. */
type SendOrderOptions<Request> = {
  /** Set if sending the request twice would pay twice: the player is then asked before paying again. */
  paymentKind?: (request: Request) => PaymentKind
  /** For real money, the location is checked before sending. */
  marketType: (request: Request) => MarketType
  /** Gets the device's position if the order is for real money. */
  send: (request: Request, location: DevicePosition | undefined) => Promise<PlacedResponse>
  /**
   * Suppresses the toasts about the order's outcome until the response arrives, because the push about it may
   * come first. Returns a function that allows the toasts again.
   */
  narrate?: (request: Request) => () => void
  onPlaced: (answer: PlacedResponse, request: Request) => void
  itemOf?: (request: Request) => unknown
  mutationKey?: MutationKey
  meta?: MutationMeta
}

/**
 * Sends an order of any kind. Requires the money gate's approval, and ignores further presses until the
 * response arrives.
 */
export function useSendOrder<Request extends { approval: PaymentApproval }>(
  order: SendOrderOptions<Request>,
) {
  return useWrite({
    mutationFn: (request: Request, sender) => {
      const options = {
        marketType: order.marketType(request),
        paymentKind: order.paymentKind?.(request),
        whereToCheck: 'in your portfolio',
      }
      return sendPaidWrite(sender, options, location => {
        const endNarration = order.narrate?.(request)
        return order.send(request, location).finally(() => endNarration?.())
      })
    },
    onSuccess: (answer, request) => order.onPlaced(answer ?? {}, request),
    paymentMode: 'once',
    itemOf: order.itemOf,
    mutationKey: order.mutationKey,
    meta: order.meta,
  })
}
