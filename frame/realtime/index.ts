/** What the service pushes: live prices, and cached data that stays current between reads. */

export { useBalanceRealtime } from './cache/balance'
export { useContestRealtime } from './cache/boards'
export { useOrderbookRealtime } from './cache/orderbook'
export { refresher } from './cache/refresher'
export { currentValue } from './prices/positionValue'
export { usePrice, usePriceStore, useWatchPrices } from './prices/priceStore'
export { usePriceStream } from './prices/priceStream'
export type { PortfolioUpdate } from './socket/messages'
export { useMissedPushes } from './socket/missedPushes'
export { usePlayerSocket } from './socket/useSocket'
