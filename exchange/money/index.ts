/** Rules for money: rounding to cents, the allowed prices, and how amounts and contracts are typed and shown. */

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
