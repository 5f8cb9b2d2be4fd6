/** How routes read what a caller sent. */

export {
  asInput,
  cents,
  choice,
  exactText,
  flag,
  type Input,
  id,
  ids,
  list,
  number,
  optionalNumber,
  optionalText,
  text,
} from './input'
export { mount } from './mount'
export { answerResent } from './resent'
export {
  Anything,
  Cents,
  ExactText,
  Flag,
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Optional,
  type Routes,
  readDeclared,
  Text,
  Word,
} from './schemas'
