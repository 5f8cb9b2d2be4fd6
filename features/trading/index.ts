/** Only what stands around the screens: the ticket is loaded with the first tap. */

export { OrderBookLadder } from './ladder/OrderBookLadder'
export { SlipBar } from './slip/SlipBar'
export { SlipOverlay } from './slip/SlipOverlay'
export { SlipRail } from './slip/SlipRail'
