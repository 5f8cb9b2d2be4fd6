/** Pick'em and wager contests. */

export { RulesSheet } from './RulesSheet'
