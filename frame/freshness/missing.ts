import { ServiceFault, UnansweredError } from '@quorvex/api'
import { focusManager, notifyManager, type Query, type QueryCache } from '@tanstack/react-query'
import type { RecordKey } from './records'

const FIRST_WAIT_MS = 3_000
const LONGEST_WAIT_MS = 30_000

/** Less and less often, and not all players at the same moment: what fails for one fails for many. */
export function nextTryMs(failures: number): number {
  const longest = Math.min(LONGEST_WAIT_MS, FIRST_WAIT_MS * 2 ** failures)
  return longest * (0.5 + Math.random() / 2)
}

/** A refusal stays one, however often one asks. */
export function mayPass(failure: unknown): boolean {
  return failure instanceof UnansweredError || failure instanceof ServiceFault
}

type Read = Query<unknown, unknown, unknown, RecordKey>

/** What is on the screen and couldn't be read is asked for until it comes. */
export function askForMissing(cache: QueryCache) {
  const failures = new WeakMap<object, number>()
  const timers = new WeakMap<object, ReturnType<typeof setTimeout>>()
  // A press begins anew beside a try of our own, which looks idle: that one is given up. The library tells of a fetch
  // just before it takes the older one's place.
  cache.subscribe(event => {
    if (event.type === 'updated' && event.action.type === 'fetch') {
      void event.query.cancel({ silent: true })
    }
  })

  const askLater = (query: Read) => {
    const before = failures.get(query) ?? 0
    failures.set(query, before + 1)
    clearTimeout(timers.get(query))
    const ask = () => {
      // A push may have brought a part of it. What is being read, and the last player's, is nothing to ask for.
      const isMissing = query.state.isInvalidated && !query.promise
      if (!isMissing || cache.get(query.queryHash) !== query || !query.isActive()) return
      if (focusManager.isFocused()) askAgain(query)
      else askLater(query)
    }
    timers.set(query, setTimeout(ask, nextTryMs(before)))
  }
  return {
    failed: (query: Read, failure: unknown) => mayPass(failure) && askLater(query),
    came: (query: Read) => failures.delete(query),
  }
}

/**
 * Meanwhile the page goes on saying what failed: its "Try again" mustn't come and go under a finger. So the try is under
 * way only as the query's `promise`; in its state, by which the library and the pages go, nothing is: a try that hangs
 * keeps nobody from beginning anew.
 */
function askAgain(query: Read) {
  const { state, options } = query
  // The same that failed: of a list the next page, not all of them.
  const meta = state.fetchMeta ?? undefined
  notifyManager.batch(() => {
    // One call for each try: the next one follows by itself.
    query.fetch({ ...options, retry: false }, { meta }).catch(() => undefined)
    query.setOptions(options)
    query.setState({ status: state.status, error: state.error, fetchStatus: 'idle' })
  })
}
