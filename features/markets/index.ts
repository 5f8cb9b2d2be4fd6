/** The markets: what can be traded. */

export { MarketsScreen } from './screen/MarketsScreen'
export { readBoardAhead } from './screen/readBoardAhead'
