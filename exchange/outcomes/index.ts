/** The keys that name outcomes, and the words for them. */

export { readOutcomeKey } from './outcomeKey'
export { formatLine, hashWithLine, oppositeContextHash, renderOutcomeTitle } from './outcomes'
