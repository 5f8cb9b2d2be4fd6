/** Every write that places, sells, answers or cancels an order, and what became of it. */

export {
  DEFAULT_EXPIRY_CONFIG,
  defaultExpiryFor,
  EXPIRY_OPTIONS,
  EXPIRY_UNITS,
  type ExpiryConfig,
  expiryCaption,
  isFarAhead,
  resolveExpiry,
} from './expiry'
export { UnknownResult } from './findOrder'
export { openSell } from './openSell'
export type { OrderOutcome } from './orderOutcome'
export { netOwnOffers } from './ownOffers'
export {
  contractsToStake,
  isSellable,
  MIN_SALE_STAKE,
  netOwnBids,
  previewSell,
  type SalePreview,
  type SellablePart,
  sellablePart,
} from './sales'
export { useBulkCancelOrders, useCancelOrder } from './useCancelOrders'
export { bringInParlay, useCancelParlay } from './useCancelParlay'
export { type ChallengeTarget, useChallengeIntent } from './useChallengeIntent'
export { useAcceptH2H, useDeclineH2H, useWithdrawH2H } from './useHeadToHead'
export { useOrderOutcome } from './useOrderOutcome'
export { useOrdersLeftBehind } from './useOrdersLeftBehind'
export { useSendOrder } from './useSendOrder'
export { usePlaceOrder, useSellOrder } from './useSubmitOrder'
