/** What all routes share: input schemas, the handling of retried requests, and checks of what they send. */

export { mount, namedPlugin } from './mount'
export { repeatResponses } from './retriedWrites'
export {
  Anything,
  Cents,
  Count,
  compileValidator,
  ExactText,
  Flag,
  fields,
  Id,
  JoinedIds,
  List,
  Numeric,
  Offset,
  OneOf,
  Optional,
  PageSize,
  Password,
  RecordOf,
  type Routes,
  Text,
  Time,
  validatorFor,
} from './schemas'
export { findUndeclaredFields, sendSparseResponses } from './sparse'
