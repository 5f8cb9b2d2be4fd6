/** Exports only the small components around the screens. The ticket itself is loaded on demand. */

export { OrderBookLadder } from './ladder/OrderBookLadder'
export { SlipBar } from './slip/SlipBar'
export { SlipOverlay } from './slip/SlipOverlay'
export { SlipRail } from './slip/SlipRail'
