/** The keys and titles of outcomes. */

export {
  bookKey,
  hashWithLine,
  isParlayHash,
  offerKey,
  oppositeContextHash,
  parlayHash,
  readOutcomeKey,
} from './outcomeKey'
export { formatLine, renderOutcomeTitle } from './titles'
