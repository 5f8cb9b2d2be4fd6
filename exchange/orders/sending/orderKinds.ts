/*
 * Gathers the order kinds in one map, so that each can be looked up by a string key.
 */
import { ACCEPTANCE } from './acceptances'
import { BUY } from './buys'
import { PARLAY, PARLAY_STAKE } from './parlays'
import { SALE } from './sales'

export const ORDER_KINDS = {
  buy: BUY,
  sale: SALE,
  acceptance: ACCEPTANCE,
  parlay: PARLAY,
  'parlay stake': PARLAY_STAKE,
}
