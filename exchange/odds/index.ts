/** Shows and parses prices in the player's odds format: cents, American odds or percent. */

export { formatAmerican } from './american'
export { ODDS_FORMATS } from './formats'
export { OddsText } from './OddsText'
export { formatAmericanAs, formatMaxPrice, formatOdds } from './odds'
export { centsToOddsInput, isWholeCentsFormat, oddsInputSpec, parseOddsToCents } from './oddsInput'
export { combinedDecimal, decimalToAmerican, parlayLegOdds } from './parlayOdds'
export { useOddsFormat } from './useOddsFormat'
