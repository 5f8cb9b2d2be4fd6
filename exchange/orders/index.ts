/**
 * Every write that places, sells, answers or cancels an order, and what became of it. All that risk
 * money go out through `sending`: a new kind of order is one more caller of `useSendOrder` here.
 */

export { useChallengeIntent } from './challenges/useChallengeIntent'
export {
  useAcceptH2H,
  useDeclineH2H,
  useWithdrawH2H,
} from './challenges/useHeadToHead'
export type { OrderOutcome } from './outcome/orderOutcome'
export { useOrderOutcome } from './outcome/useOrderOutcome'
export {
  type BuilderLeg,
  flattenValidationErrors,
  useBuilderLegs,
  useCreateParlay,
  useParlayValidation,
} from './parlays/building'
export {
  useActOnParlay,
  useCancelParlay,
  useOpenParlays,
  useParlayActivity,
} from './parlays/queries'
export { ExpiryRow } from './trades/ExpiryRow'
export {
  DEFAULT_EXPIRY_CONFIG,
  defaultExpiryFor,
  EXPIRY_OPTIONS,
  EXPIRY_UNITS,
  expiryCaption,
  isFarAhead,
  resolveExpiry,
} from './trades/expiry'
export { openSell } from './trades/openSell'
export {
  contractsToStake,
  isSellable,
  MIN_SALE_STAKE,
  previewSell,
  type SalePreview,
  type SellablePart,
  sellablePart,
} from './trades/sales'
export { usePlaceOrder, useSellOrder } from './trades/useSubmitOrder'
export { useBulkCancelOrders, useCancelOrder } from './useCancelOrders'
