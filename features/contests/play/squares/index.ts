/** Squares boards. */

export { SquaresBoard } from './SquaresBoard'
export { SquaresEntrySheet } from './SquaresEntrySheet'
export { SquaresRulesSheet } from './SquaresRulesSheet'
