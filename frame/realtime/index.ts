/** What the service pushes: live prices, and cached data that stays current between reads. */

export { useBalanceRealtime } from './cache/balance'
export { patchAnswer } from './cache/patchAnswer'
export { oncePerFrame } from './prices/oncePerFrame'
export { usePrice, usePriceStore, usePrices, useWatchPrices } from './prices/priceStore'
export { usePriceStream } from './prices/priceStream'
export type { ContestUpdate, PortfolioUpdate, SquaresUpdate } from './socket/messages'
export { usePlayerSocket, useSocket } from './socket/useSocket'
export { useFreshness } from './useFreshness'
