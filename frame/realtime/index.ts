/** The socket connection to the service: live prices, and pushes that keep cached data up to date. */

export { useBalanceRealtime } from './cache/balance'
export { usePrice, usePriceStore, usePrices, useWatchPrices } from './prices/priceStore'
export { usePriceStream } from './prices/priceStream'
export type { GamePush, PortfolioPush, SquaresPush } from './socket/pushes'
export { usePush, useRoom, useSocket } from './socket/useSocket'
export { useFreshness } from './useFreshness'
