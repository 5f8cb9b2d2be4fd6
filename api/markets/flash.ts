/*
 * Lists and loads flash markets, quotes and places stakes on them, and changes their state. Reads
 * go out as GET requests and changes as POST requests, all through one client, and a rejected
 * request goes to the handler that responseMessage builds from the given text. A single quote
 * takes the same three values as a stake, so a caller can quote first and then post the same
 * figures, but nothing here enforces that order.
 */
import { responseMessage } from '../transport/errorHandlers'
import { encodedPath } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const markets = service('MK_SVC_API')

export type FlashFilters = {
  statuses?: string[]
  league_id?: Id
  contest_id?: Id
  limit?: number
  offset?: number
}

export type FlashStake = { flash_market_id: Id; flash_market_outcome_id: Id; stake: number }

/** What a stake would return on each outcome, and the size of the pool including the stake. */
export type FlashQuotes = {
  quotes?: FlashQuote[]
  pool_total_after?: number
  /** The fee in dollars, and as a fraction of the pool. */
  rake?: number
  /**
   * As a fraction, 0.05 stands for 5 percent.
   */
  rake_pct?: number
}

/** Odds are multiples of the stake. `market_odds` are the odds before the stake joins the pool. */
export type FlashQuote = {
  flash_market_outcome_id: Id
  estimated_payout?: number
  estimated_odds?: number
  market_odds?: number
}

/**
 * The statuses are taken out of the filters and joined into one query value, so ['a', 'b'] is sent
 * as 'a,b'. Because they are no longer in `filters`, the spread can't put the array back over the
 * joined string.
 */
export function getFlashMarkets({ statuses, ...filters }: FlashFilters = {}) {
  return markets
    .get('/v2/flash/markets', { statuses: statuses?.join(','), ...filters })
    .catch(responseMessage('Unable to load flash markets'))
}

export function getFlashMarket(flash_market_id: Id) {
  return markets
    .get(encodedPath`/v2/flash/market/${flash_market_id}`)
    .catch(responseMessage('Unable to load that flash market'))
}

export function quoteFlashStake(flash_market_id: Id, flash_market_outcome_id: Id, stake: number) {
  return markets
    .get('/v2/flash/quote', { flash_market_id, flash_market_outcome_id, stake })
    .catch(responseMessage('Unable to quote that stake'))
}

export function quoteFlashMarket(flash_market_id: Id, stake: number) {
  return markets
    .getAs<FlashQuotes>('/v2/flash/quote/all', { flash_market_id, stake })
    .catch(responseMessage('Unable to quote that stake'))
}

export function getMyFlashPositions() {
  return markets.get('/v2/flash/me').catch(responseMessage('Unable to load your flash positions'))
}

export function stakeFlashMarket(stake?: FlashStake) {
  return markets
    .post('/v2/flash/stake', stake ?? {})
    .catch(responseMessage('Unable to place that stake'))
}

export function createFlashMarket(flashMarket: JsonObject = {}) {
  return markets
    .post('/v2/flash/market/create', flashMarket)
    .catch(responseMessage('Unable to create that flash market'))
}

export function updateFlashMarketSettings(settings: JsonObject = {}) {
  return markets
    .post('/v2/flash/market/settings', settings)
    .catch(responseMessage('Unable to update that flash market'))
}

export function resolveFlashMarket(result: JsonObject = {}) {
  return markets
    .post('/v2/flash/market/resolve', result)
    .catch(responseMessage('Unable to resolve that flash market'))
}

/**
 * These calls run while the module loads, before the declaration below is reached. That works
 * because function declarations are hoisted; a const arrow function would throw here.
 */
export const openFlashMarket = createStateChange('open')
export const lockFlashMarket = createStateChange('lock')
export const pauseFlashMarket = createStateChange('pause')
export const resumeFlashMarket = createStateChange('resume')
export const archiveFlashMarket = createStateChange('archive')

/**
 * The action becomes both the last path segment and the verb of the error text: 'lock' posts to
 * /v2/flash/market/lock and reports "Unable to lock that flash market".
 */
function createStateChange(action: 'open' | 'lock' | 'pause' | 'resume' | 'archive') {
  return (flash_market_id: Id) =>
    markets
      .post(`/v2/flash/market/${action}`, { flash_market_id })
      .catch(responseMessage(`Unable to ${action} that flash market`))
}
