/** Queries the boards (lists of games with their prices), the order books and the games. */

export { type BoardScope, boardQuery, POPULAR_BOARD, prefetchPopularBoard } from './boardQuery'
export { fetchGames } from './fetchGames'
export {
  type BookLevel,
  useContestEvent,
  useIsClosed,
  useOrderbook,
} from './queries'
export { useBoardGame, useBoardOutline } from './useBoardOutline'
export { useLiveGames } from './useLiveGames'
export { useMarketBoard } from './useMarketBoard'
export { useOthersQuotes } from './useOthersQuotes'
export { usePopularBoard } from './usePopularBoard'
export { useStableOrder } from './useStableOrder'
