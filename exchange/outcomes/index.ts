/** The keys and titles of outcomes. */

export {
  hashWithLine,
  isParlayHash,
  oppositeContextHash,
  orderBookKey,
  outcomeKeyOf,
  parlayHash,
  parseOutcomeKey,
} from './outcomeKey'
export { formatLine, renderOutcomeTitle } from './titles'
