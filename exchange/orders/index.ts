/**
 * Places, sells and cancels orders, answers challenges, and follows what happens to an order. Everything that
 * risks money is sent by `useSendOrder`.
 */

export { type Buy, usePlaceOrder } from './buying/usePlaceOrder'
export {
  useBulkCancelOrders,
  useCancelOrder,
  useIsCancelling,
} from './cancelling/useCancelOrders'
export { SENT_CHALLENGES_KEY } from './challenges/sentChallenges'
export {
  useAcceptH2H,
  useDeclineH2H,
  useWithdrawH2H,
} from './challenges/useHeadToHead'
export { ExpiryRow } from './expiry/ExpiryRow'
export {
  DEFAULT_EXPIRY_CONFIG,
  defaultExpiryFor,
  EXPIRY_OPTIONS,
  EXPIRY_UNITS,
  expiryCaption,
  isFarAhead,
  resolveExpiry,
} from './expiry/expiry'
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
export { openSell } from './selling/openSell'
export {
  contractsToStake,
  isSellable,
  MIN_SALE_STAKE,
  previewSell,
  profitOf,
  type SalePreview,
  type SellablePart,
  sellablePart,
} from './selling/saleRules'
export { type Sale, useSellOrder } from './selling/useSellOrder'
