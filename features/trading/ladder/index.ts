/** A room of its own: only the market page needs it. */
export { OrderBookLadder } from './OrderBookLadder'
