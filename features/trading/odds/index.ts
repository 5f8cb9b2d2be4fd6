export {
  americanToPrice,
  formatAmerican,
  formatAmericanAs,
  formatOdds,
  normalizeOddsFormat,
  ODDS_FORMATS,
  type OddsFormat,
  priceToAmerican,
} from './odds'
export {
  centsToOddsInput,
  type OddsInputSpec,
  oddsInputSpec,
  parseOddsToCents,
} from './oddsInput'
export { buyPrice, sellPrice } from './orderPrice'
