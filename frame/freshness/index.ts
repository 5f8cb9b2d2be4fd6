/**
 * Decides when cached data is stale, by the table in `records.ts`, and
 * refetches it. `useFreshness` starts this.
 */

export { followRecords } from './followRecords'
export { markChanged, markTold, readAnew, recordOf, recordsWhere } from './marking'
export { askForMissing, mayPass, nextTryMs } from './missing'
export { nowAndThen } from './nowAndThen'
export { bringIn, bringInAll, forgetNone, patchAnswer } from './patchAnswer'
export {
  type Change,
  type OwnKey,
  type RecordKey,
  type RecordName,
  signedOutKey,
} from './records'
export { refresh } from './refresh'
