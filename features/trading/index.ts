/** Screens, the ticket among them, are no part of this door: it is loaded with the first page. */

export { type BoardScope, boardQuery, POPULAR_BOARD } from './board/boardQuery'
export {
  formatLine,
  hashWithLine,
  oppositeContextHash,
  renderOutcomeTitle,
} from './board/outcomes'
export { type BookLevel, useContestEvent, useOrderbook } from './board/queries'
export { useBoardContest, useBoardOutline } from './board/useBoardOutline'
export { useMarketBoard } from './board/useMarketBoard'
export { usePopularBoard } from './board/usePopularBoard'
export { useStableOrder } from './board/useStableOrder'
export { LocationPill } from './location/LocationPill'
export { useLocationStore } from './location/useLocationStore'
export { OddsText } from './OddsText'
export { openSell } from './orders/openSell'
export { isSellable, sellablePart } from './orders/sales'
export { useBulkCancelOrders, useCancelOrder } from './orders/useCancelOrders'
export { useCancelParlay } from './orders/useCancelParlay'
export { useAcceptH2H, useDeclineH2H, useWithdrawH2H } from './orders/useHeadToHead'
export { useOrdersLeftBehind } from './orders/useOrdersLeftBehind'
export {
  combinedDecimal,
  decimalToAmerican,
  priceToAmerican,
} from './parlayOdds'
export { SLIP_BAR_HEIGHT, SlipBar } from './slip/SlipBar'
export { SlipOverlay } from './slip/SlipOverlay'
export { SlipRail } from './slip/SlipRail'
export { type SlipSelection, useSlip, useSlipIsOpen } from './slip/useSlip'
export { useOddsFormat } from './useOddsFormat'
