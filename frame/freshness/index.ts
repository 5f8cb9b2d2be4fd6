/** What makes a record stale: the one table, and what applies it. Mounted by `useFreshness`. */

export { followRecords } from './followRecords'
export { markChanged, markTold, readAnew, recordsWhere, thenMark } from './marking'
export { type Change, type OwnKey, type RecordKey, signedOutKey } from './records'
export { refresh } from './refresh'
