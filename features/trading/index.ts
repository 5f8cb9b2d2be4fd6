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
export { usePopularBoard } from './board/usePopularBoard'
export { LocationPill, SlipBar, SlipOverlay, SlipRail } from './hosted'
export { type SlipSelection, useSlip, useSlipIsOpen } from './slip/useSlip'
