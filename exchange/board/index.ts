/** Reads the boards, order books and contests of the exchange. */

export { type BoardScope, boardQuery, POPULAR_BOARD } from './boardQuery'
export { type BookLevel, useContestEvent, useOrderbook } from './queries'
export { useBoardContest, useBoardOutline } from './useBoardOutline'
export { useMarketBoard } from './useMarketBoard'
export { usePopularBoard } from './usePopularBoard'
export { useStableOrder } from './useStableOrder'
