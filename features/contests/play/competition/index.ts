/** Pick'em and wager contests. */

export { CompetitionPlay } from './CompetitionPlay'
export { EntryPicksSheet } from './EntryPicksSheet'
export { RulesSheet } from './rules/RulesSheet'
