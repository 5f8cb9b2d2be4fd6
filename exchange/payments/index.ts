/** Sends payments: checks the location first, and subtracts the amount from the balance optimistically. */

export { type Payment, payFrom, sumOf } from './payFrom'
export { spend } from './spend'
