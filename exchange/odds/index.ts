/** Prices as players read them: cents, American odds or percent. */

export { OddsText } from './OddsText'
export { formatAmerican, formatAmericanAs, formatOdds, priceToAmerican } from './odds'
export { centsToOddsInput, oddsInputSpec, parseOddsToCents } from './oddsInput'
export { combinedDecimal, decimalToAmerican, parlayLegOdds } from './parlayOdds'
export { useOddsFormat } from './useOddsFormat'
