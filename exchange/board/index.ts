/** Reads the boards, order books and games of the exchange. */

export { type BoardScope, boardQuery, POPULAR_BOARD, readPopularBoard } from './boardQuery'
export {
  type BookLevel,
  useContestEvent,
  useOrderbook,
} from './queries'
export { useBoardGame, useBoardOutline } from './useBoardOutline'
export { useMarketBoard } from './useMarketBoard'
export { useOthersQuotes } from './useOthersQuotes'
export { usePopularBoard } from './usePopularBoard'
export { useStableOrder } from './useStableOrder'
