import { createSessionCheck, isSignedIn, UnansweredError } from '@quorvex/api'
import {
  type Change,
  invalidateAfterWrite,
  type RecordKey,
  retryFailedQueries,
} from '@quorvex/frame/freshness'
import { areToastsShown, toast } from '@quorvex/ui'
import {
  MutationCache,
  type MutationFunctionContext,
  QueryCache,
  QueryClient,
} from '@tanstack/react-query'
import { errorMessage, isNotFound } from './errorMessage'
import { NotSentError, UnknownResultError } from './writeErrors'

type ReadMeta = {
  /** Shows no toast when this query fails. */
  silent?: boolean
}

type WriteMeta = {
  /**
   * What the write changes. The records that this makes stale are refetched
   * afterwards, even if the write fails.
   */
  changes?: Change
  /**
   * The response contains everything that the next press depends on, so the write doesn't stay pending until
   * the records have been refetched.
   */
  hasFullResponse?: boolean
  /**
   * Shows no toast, neither after success nor after a failure. "here": the form shows the error itself, but a
   * toast shows it if the player has left the form.
   */
  silent?: boolean | 'here'
  // biome-ignore lint/suspicious/noExplicitAny: each write knows the types of its own result and arguments
  success?: string | ((result: any, variables: any) => string | undefined)
  /**
   * For a success that the page itself shows, for example by closing a sheet. Screen readers announce this
   * text there. A player who has left the page gets it as a toast.
   */
  successElsewhere?: string
  // biome-ignore lint/suspicious/noExplicitAny: likewise
  errorTitle?: string | ((failure: Error, variables: any) => string)
  /** The page shows a refusal beside the button, so no toast repeats it. */
  showsRefusal?: boolean
  /** The write itself signs the player in or out, so its toast appears although the session has changed. */
  endsSession?: boolean
}

declare module '@tanstack/react-query' {
  interface Register {
    queryKey: RecordKey
    queryMeta: ReadMeta
    mutationMeta: WriteMeta
  }
}

/** For this long, further failures of the same query are ignored. */
const IGNORE_REPEATS_MS = 30_000
/** Queries that fail within this time cause a single toast. */
const COMBINE_MS = 800
const MIN_TOAST_INTERVAL_MS = 60_000

const CONNECTION_TROUBLE =
  'We’re having trouble reaching Quorvex. Some info may be out of date — pull down to refresh.'

/**
 * For paged lists. A refetch of all pages when the app regains the focus
 * would move what the player is reading.
 */
export const FEED_QUERY_OPTIONS = { refetchOnWindowFocus: false } as const

/** For single records. A link may contain a wrong id, and then a retry doesn't help. */
export const RECORD_QUERY_OPTIONS = {
  staleTime: 10_000,
  retry: (failures: number, error: Error) => failures < 2 && !isNotFound(error),
} as const

/** For reference data, which changes with the season rather than the minute. */
export const REFERENCE_QUERY_OPTIONS = { staleTime: 3_600_000, gcTime: 86_400_000 } as const

/** For each write, a check whether the player who sent it is still signed in. */
const sessionChecks = new WeakMap<MutationFunctionContext, () => boolean>()

/** Whether the player who sent the write has signed out since. The next player must not see its result. */
export function isFromOtherSession(write: MutationFunctionContext): boolean {
  return !write.meta?.endsSession && sessionChecks.get(write)?.() === false
}

/** Creates the cache of all server data. It shows toasts for failed queries and for the results of writes. */
export function makeQueryClient(): QueryClient {
  const failureToasts = createFailureToasts()
  const queryCache = new QueryCache({
    onError: (error, query) => {
      retries.failed(query, error)
      if (query.meta?.silent) return
      failureToasts.failed(JSON.stringify(query.queryKey))
    },
    onSuccess: (_response, query) => {
      retries.succeeded(query)
      failureToasts.succeeded(JSON.stringify(query.queryKey))
    },
  })
  const retries = retryFailedQueries(queryCache)
  const queryClient = new QueryClient({
    queryCache,
    mutationCache: new MutationCache({
      onMutate: (_variables, _mutation, write) =>
        void sessionChecks.set(write, createSessionCheck()),
      onSuccess: (result, variables, _context, _mutation, write) => {
        const { meta } = write
        if (!meta?.success || meta.silent || isFromOtherSession(write)) return
        const { success } = meta
        const text = typeof success === 'string' ? success : success(result, variables)
        if (text) toast.success(text)
      },
      onError: (error, variables, _context, _mutation, write) => {
        const { meta } = write
        if (meta?.silent || isFromOtherSession(write)) return
        if (!meta?.showsRefusal || hasUnknownResult(error)) showWriteError(error, variables, meta)
      },
      onSettled: (_result, failure, _variables, _context, _mutation, write) => {
        const { meta, mutationKey } = write
        if (!meta?.changes) return
        // Without a signed-in player there is nothing to refetch. If the same player has signed in
        // again, they need to see the change.
        if (isFromOtherSession(write) && !isSignedIn()) return
        const refetched = invalidateAfterWrite(queryClient, meta.changes, !failure, mutationKey)
        // Records are refetched after a refusal too, because it mostly means that they have changed. But
        // the error doesn't wait for that.
        if (!failure && !meta.hasFullResponse) return refetched
      },
    }),
    defaultOptions: {
      queries: {
        staleTime: 15_000,
        gcTime: 300_000,
        retry: 1,
        refetchOnWindowFocus: true,
        refetchOnReconnect: true,
        networkMode: 'always',
      },
      // By default, an order pressed while offline would be sent minutes later, at an outdated price.
      mutations: { retry: false, networkMode: 'always' },
    },
  })
  return queryClient
}

/** For each error, the id of the toast that shows it. */
const toastOfError = new WeakMap<Error, number>()

/** Shows in a toast why a write has failed. */
export function showWriteError(error: Error, variables: unknown, { errorTitle }: WriteMeta = {}) {
  if (error instanceof NotSentError) return
  const title = typeof errorTitle === 'function' ? errorTitle(error, variables) : errorTitle
  const message = errorMessage(error)
  // Without a response, the write may have succeeded, so no title may say that it failed.
  if (hasUnknownResult(error)) return void toast.warning(message)
  const toastId = toast.error(title ? `${title} — ${message}` : message)
  if (toastId !== undefined) toastOfError.set(error, toastId)
}

/**
 * Closes the toast of an earlier failure, once the same write was sent again and has its response. It would
 * look like the result of the new attempt.
 */
export function closeErrorToast(error: Error | undefined) {
  const toastId = error && toastOfError.get(error)
  if (toastId !== undefined) toast.dismiss(toastId)
}

export function hasUnknownResult(error: unknown): boolean {
  return error instanceof UnknownResultError || error instanceof UnansweredError
}

/** Combines failed queries into one toast, which appears at most once a minute. */
function createFailureToasts() {
  const reported = new Set<string>()
  let isToastScheduled = false
  let lastToastAt = Number.NEGATIVE_INFINITY

  const showToast = () => {
    // On a slow phone, the app may not have rendered yet, so nobody would see the toast.
    if (!areToastsShown()) return void setTimeout(showToast, COMBINE_MS)
    isToastScheduled = false
    lastToastAt = Date.now()
    toast.error(CONNECTION_TROUBLE)
  }
  return {
    failed(key: string) {
      if (reported.has(key)) return
      reported.add(key)
      setTimeout(() => reported.delete(key), IGNORE_REPEATS_MS)

      if (isToastScheduled || Date.now() - lastToastAt < MIN_TOAST_INTERVAL_MS) return
      isToastScheduled = true
      setTimeout(showToast, COMBINE_MS)
    },
    succeeded: (key: string) => reported.delete(key),
  }
}
