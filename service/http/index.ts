/** What all routes share: input schemas, the handling of retried requests, and checks of what they send. */

export { mount, named } from './mount'
export { answerResent } from './resent'
export {
  Anything,
  Cents,
  Count,
  Entries,
  ExactText,
  Flag,
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Offset,
  Optional,
  PageSize,
  Password,
  type Routes,
  readDeclared,
  readerOf,
  Text,
  Time,
  Word,
} from './schemas'
export { findStrays, saySparsely } from './sparse'
