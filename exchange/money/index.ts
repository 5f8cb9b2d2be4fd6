/** Rules for money: rounding, the allowed prices, and how amounts and contracts are parsed and formatted. */

export { FLOAT_SLACK, priceInCents, roundDownToCents, roundToCents } from './cents'
export { formatContractCount, formatContracts } from './contracts'
export { currencyOf } from './currency'
export { cleanAmountInput, parseAmount, parseLeadingAmount } from './parseAmount'
export {
  buyPrice,
  clampCents,
  clampPrice,
  isOrderPrice,
  MAX_PRICE_CENTS,
  MIN_PRICE_CENTS,
  oppositePrice,
  sellPrice,
} from './prices'
export { formatWholeDollars } from './wholeDollars'
