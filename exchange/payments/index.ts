/** How money is spent: from where it may be, and with the balance shown at once. */

export { type Payment, payFrom, sumOf } from './payFrom'
export { spend } from './spend'
