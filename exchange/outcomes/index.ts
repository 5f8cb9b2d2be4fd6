/** The keys that name outcomes, and the words for them. */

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
