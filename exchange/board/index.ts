/** Reads the boards, order books and contests of the exchange. */

export { type BoardScope, boardQuery, POPULAR_BOARD, readPopularBoard } from './boardQuery'
export { type BookLevel, readContest, useContestEvent, useOrderbook } from './queries'
export { useBoardContest, useBoardOutline } from './useBoardOutline'
export { useContestRealtime } from './useContestRealtime'
export { useMarketBoard } from './useMarketBoard'
export { useOrderbookRealtime } from './useOrderbookRealtime'
export { usePopularBoard } from './usePopularBoard'
export { useStableOrder } from './useStableOrder'
