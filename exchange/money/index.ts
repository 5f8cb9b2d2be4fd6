/** Whole cents, the bounds of a price, and how both are rounded. */

export { toCents } from './cents'
export { buyPrice, sellPrice } from './orderPrice'
export { wholeDollars } from './wholeDollars'
