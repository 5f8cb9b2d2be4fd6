/**
 * Decides when cached data is stale, by the table in `records.ts`, and
 * refetches it. `useFreshness` starts this.
 */

export {
  invalidateAfterPush,
  invalidateAfterWrite,
  recordNameOf,
  recordsWhere,
  refetchRecords,
} from './invalidation'
export { patchCachedData, patchQueries, patchQuery, resetEmptyLists } from './patchQuery'
export {
  type Change,
  type PlayerRecordKey,
  type RecordKey,
  type RecordName,
  signedOutKey,
} from './records'
export { refetchQuery } from './refetchQuery'
export { isTransient, retryDelayMs, retryFailedQueries } from './retries'
export { throttle } from './throttle'
export { watchRecords } from './watchRecords'
