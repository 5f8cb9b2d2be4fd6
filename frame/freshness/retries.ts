import { ServiceFault, UnansweredError } from '@quorvex/api'
import { focusManager, notifyManager, type Query, type QueryCache } from '@tanstack/react-query'
import type { RecordKey } from './records'

const FIRST_WAIT_MS = 3_000
const MAX_WAIT_MS = 30_000

/** Exponential backoff with jitter, so that clients don't retry in step after an outage. */
export function retryDelayMs(failures: number): number {
  const maxDelay = Math.min(MAX_WAIT_MS, FIRST_WAIT_MS * 2 ** failures)
  return maxDelay * (0.5 + Math.random() / 2)
}

/** Whether a retry may succeed, because the service was unreachable, failed or was too busy. */
export function isTransient(failure: unknown): boolean {
  return failure instanceof UnansweredError || failure instanceof ServiceFault
}

type AnyQuery = Query<unknown, unknown, unknown, RecordKey>

/** Retries the failed fetches of visible queries, with growing pauses, until they succeed. */
export function retryFailedQueries(cache: QueryCache) {
  const failures = new WeakMap<object, number>()
  const timers = new WeakMap<object, ReturnType<typeof setTimeout>>()
  // A new fetch, for example after a press on "Try again", supersedes our own pending retry. The cache emits
  // this event just before the new fetch starts, so only the old one is cancelled.
  cache.subscribe(event => {
    if (event.type === 'updated' && event.action.type === 'fetch') {
      void event.query.cancel({ silent: true })
    }
  })

  const scheduleRetry = (query: AnyQuery) => {
    const count = failures.get(query) ?? 0
    failures.set(query, count + 1)
    clearTimeout(timers.get(query))
    const retry = () => {
      // The status alone doesn't tell whether data is missing, because a push may have filled in
      // a part of it. No retry is needed while another fetch is running, or if the query belonged
      // to a player who has signed out.
      const isMissing = query.state.isInvalidated && !query.promise
      if (!isMissing || cache.get(query.queryHash) !== query || !query.isActive()) return
      if (focusManager.isFocused()) retryInBackground(query)
      else scheduleRetry(query)
    }
    timers.set(query, setTimeout(retry, retryDelayMs(count)))
  }
  return {
    failed: (query: AnyQuery, failure: unknown) => isTransient(failure) && scheduleRetry(query),
    succeeded: (query: AnyQuery) => failures.delete(query),
  }
}

/**
 * Retries a failed fetch in the background. The page keeps showing the error meanwhile, so that its "Try
 * again" button doesn't disappear under the player's finger. To achieve this, the query's state is set back
 * to idle as soon as the fetch has started, and only the query's `promise` shows that it is running. So a
 * retry that hangs doesn't prevent a new fetch either.
 */
function retryInBackground(query: AnyQuery) {
  const { state, options } = query
  // Fetch only what failed: for a paged list, that is the next page, not all pages.
  const meta = state.fetchMeta ?? undefined
  notifyManager.batch(() => {
    // Without the library's own retries, because a failure here already schedules the next attempt.
    query.fetch({ ...options, retry: false }, { meta }).catch(() => undefined)
    query.setOptions(options)
    query.setState({ status: state.status, error: state.error, fetchStatus: 'idle' })
  })
}
