import { ACCEPTANCE } from './acceptances'
import { BUY } from './buys'
import { PARLAY, PARLAY_STAKE } from './parlays'
import { SALE } from './sales'

export const ORDER_KINDS = [BUY, SALE, ACCEPTANCE, PARLAY, PARLAY_STAKE]
