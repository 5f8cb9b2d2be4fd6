/** The keys that name outcomes, and the words for them. */

export {
  bookKey,
  hashWithLine,
  isParlayHash,
  oppositeContextHash,
  parlayHash,
  readOutcomeKey,
  writeOutcomeKey,
} from './outcomeKey'
export { formatLine, renderOutcomeTitle } from './titles'
