/**
 * Whole cents, the bounds of a price, how both are rounded, how contracts are told, and the mark that an
 * amount carries.
 */

export { centsOf, downToCents, FLOAT_SLACK, toCents } from './cents'
export { contractCount, contractsText } from './contracts'
export { currencyOf } from './currency'
export {
  boundCents,
  boundPrice,
  buyPrice,
  HIGHEST_CENTS,
  isOrderPrice,
  LOWEST_CENTS,
  oppositePrice,
  sellPrice,
} from './prices'
export { amountText, leadingAmount, typedAmount } from './typed'
export { wholeDollars } from './wholeDollars'
