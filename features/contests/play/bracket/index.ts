/** Brackets: everybody picks a tournament through to its winner. */
export { BracketPlay } from './BracketPlay'
export { BracketRulesSheet } from './BracketRulesSheet'
