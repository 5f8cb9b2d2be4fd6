import { watchSession } from '@quorvex/api'
import { ownTurn } from '@quorvex/frame/dates'
import { type Change, markChanged, type RecordKey } from '@quorvex/frame/freshness'
import { onceToastsShow, toast } from '@quorvex/ui'
import { type Mutation, MutationCache, QueryCache, QueryClient } from '@tanstack/react-query'
import { errorMessage, isNotFound } from './errorMessage'
import { KeptBack, UnheardAnswer } from './writeEnds'

type ReadMeta = {
  /** A failure of this read is never told. */
  silent?: boolean
}

type WriteMeta = {
  /** What it changes: however it ends, the records that this makes stale are read anew. */
  changes?: Change
  /** Neither success nor failure shows a toast: the screen tells them itself. */
  silent?: boolean
  // biome-ignore lint/suspicious/noExplicitAny: each write knows the types of its own result and arguments
  success?: string | ((result: any, variables: any) => string | undefined)
  errorTitle?: string | ((failure: Error) => string)
  /**
   * What the write is about, by default its `errorTitle`, or else what it changes. Beginning another
   * write about the same thing takes the notice of the earlier failure away.
   */
  // biome-ignore lint/suspicious/noExplicitAny: as above
  subject?: string | ((variables: any) => string)
  /** It signs its player in or out by itself, and whoever is here then hears how it ended. */
  endsSession?: boolean
}

declare module '@tanstack/react-query' {
  interface Register {
    queryKey: RecordKey
    queryMeta: ReadMeta
    mutationMeta: WriteMeta
  }
}

/** A read that keeps failing counts once in this time. */
const SAME_READ_MS = 30_000
/** Reads that fail together give one notice. */
const GATHER_MS = 800
const NOTICE_PAUSE_MS = 60_000

/** How soon a read that failed is tried again: once by itself, then for as long as it is on the screen. */
const RETRY_MS = 500 + ownTurn(1_000)
const TRY_AGAIN_MS = 10_000 + ownTurn(10_000)

const TROUBLE =
  'We’re having trouble reaching Quorvex. Some info may be out of date — pull down to refresh.'

/** For paged feeds and lists: a refetch of every page would move what the player is reading. */
export const FEED_QUERY_OPTIONS = { refetchOnWindowFocus: false } as const

/** For one record that a link may name wrongly. */
export const RECORD_QUERY_OPTIONS = {
  staleTime: 10_000,
  retry: (failures: number, error: Error) => failures < 2 && !isNotFound(error),
} as const

/** For what changes with the season rather than the minute. */
export const REFERENCE_QUERY_OPTIONS = { staleTime: 3_600_000, gcTime: 86_400_000 } as const

/**
 * For what is read anew from time to time while it shows: after a failure it is tried again as soon as
 * anything else is.
 */
export function readEvery(ms: number | false) {
  return ({ state }: { state: { status: string; error: unknown } }) =>
    state.status === 'error' && !isNotFound(state.error) ? TRY_AGAIN_MS : ms
}

/** The one cache of server data, and what the player hears of reads and writes that fail. */
export function makeQueryClient(): QueryClient {
  const reads = failedReads()
  const sessions = new WeakMap<object, () => boolean>()
  /** What a player did is told to nobody else. */
  const isOthers = (write: Mutation<unknown, unknown, unknown>) =>
    !write.meta?.endsSession && sessions.get(write)?.() === false
  const queryClient = new QueryClient({
    queryCache: new QueryCache({
      onError: (_error, query) => {
        if (query.meta?.silent) return
        reads.failed(JSON.stringify(query.queryKey))
      },
      onSuccess: (_answer, query) => reads.recovered(JSON.stringify(query.queryKey)),
    }),
    mutationCache: new MutationCache({
      onMutate: (variables, write) => {
        sessions.set(write, watchSession())
        const subject = subjectOf(write.meta, variables)
        if (subject) toast.dismiss(subject)
      },
      onSuccess: (result, variables, _context, write) => {
        const { meta } = write
        if (!meta?.success || meta.silent || isOthers(write)) return
        const { success } = meta
        const words = typeof success === 'string' ? success : success(result, variables)
        if (words) toast.success(words)
      },
      onError: (error, variables, _context, write) => {
        const { meta } = write
        if (meta?.silent || isOthers(write) || error instanceof KeptBack) return
        const { errorTitle } = meta ?? {}
        const title = typeof errorTitle === 'function' ? errorTitle(error) : errorTitle
        const message = errorMessage(error)
        const about = { subject: subjectOf(meta, variables) }
        if (error instanceof UnheardAnswer) toast.warning(message, about)
        else toast.error(title ? `${title} — ${message}` : message, about)
      },
      onSettled: (_result, failure, _variables, _context, { meta }) => {
        if (!meta?.changes) return
        const isRead = markChanged(queryClient, meta.changes, !failure)
        // A refusal mostly means that things have moved on. It is told at once.
        if (!failure) return isRead
      },
    }),
    defaultOptions: {
      queries: {
        staleTime: 15_000,
        gcTime: 300_000,
        retry: 1,
        retryDelay: RETRY_MS,
        refetchOnWindowFocus: true,
        refetchOnReconnect: true,
        // The network may be up while the service is down: no event tells when that is over.
        refetchInterval: readEvery(false),
        networkMode: 'always',
      },
      // Held back while offline, an order would go out minutes later at an old price.
      mutations: { retry: false, networkMode: 'always' },
    },
  })
  return queryClient
}

function subjectOf(meta: WriteMeta | undefined, variables: unknown): string | undefined {
  const { subject, errorTitle, changes } = meta ?? {}
  if (typeof subject === 'function') return subject(variables)
  return subject ?? (typeof errorTitle === 'string' ? errorTitle : changes)
}

function failedReads() {
  const reported = new Set<string>()
  let noticeIsDue = false
  let lastNoticeAt = Number.NEGATIVE_INFINITY

  const tell = () => {
    noticeIsDue = false
    if (reported.size === 0) return
    lastNoticeAt = Date.now()
    toast.error(TROUBLE, { subject: TROUBLE })
  }

  return {
    failed(key: string) {
      if (reported.has(key)) return
      reported.add(key)
      setTimeout(() => reported.delete(key), SAME_READ_MS)

      if (noticeIsDue || Date.now() - lastNoticeAt < NOTICE_PAUSE_MS) return
      noticeIsDue = true
      setTimeout(() => onceToastsShow(tell), GATHER_MS)
    },
    recovered(key: string) {
      if (reported.delete(key) && reported.size === 0) toast.dismiss(TROUBLE)
    },
  }
}
