/** Screens, the ticket among them, are no part of this door: it is loaded with the first page. */

export {
  formatLine,
  hashWithLine,
  oppositeContextHash,
  renderOutcomeTitle,
  type TitleValues,
} from './board/outcomes'
export { type BookLevel, useContestEvent, useOrderbook } from './board/queries'
export { type BoardScope, useMarketBoard } from './board/useMarketBoard'
export { usePopularBoard, useStableOrder } from './board/usePopularBoard'
export { LocationPill, SlipOverlay, SlipRail } from './hosted'
export { lawfulPosition, requiresGeoCheck } from './location/lawfulPosition'
export { type LocationState, useLocationStore } from './location/useLocationStore'
export { OddsText } from './OddsText'
export { openSell } from './orders/openSell'
export { isSellable, type SellablePart, sellablePart } from './orders/sales'
export { useBulkCancelOrders, useCancelOrder } from './orders/useCancelOrders'
export {
  combinedDecimal,
  decimalToAmerican,
  priceToAmerican,
  priceToDecimal,
} from './parlayOdds'
export { SLIP_BAR_HEIGHT, SlipBar } from './slip/SlipBar'
export { type SlipSelection, useSlip, useSlipIsOpen } from './slip/useSlip'
export { useOddsFormat } from './useOddsFormat'
