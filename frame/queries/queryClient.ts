import { isSignedIn, UnansweredError, watchSession } from '@quorvex/api'
import { askForMissing, type Change, markChanged, type RecordKey } from '@quorvex/frame/freshness'
import { areToastsShown, toast } from '@quorvex/ui'
import {
  MutationCache,
  type MutationFunctionContext,
  QueryCache,
  QueryClient,
} from '@tanstack/react-query'
import { errorMessage, isNotFound } from './errorMessage'
import { KeptBack, UnheardAnswer } from './writeEnds'

type ReadMeta = {
  /** A failure of this read is never told. */
  silent?: boolean
}

type WriteMeta = {
  /** What it changes: however it ends, the records that this makes stale are read anew. */
  changes?: Change
  /** All that the next press is about stands on the page with its answer: it is under way no longer than that. */
  tellsAll?: boolean
  /**
   * Neither success nor failure shows a toast. "here": the form tells them itself, but once the player has left
   * it a toast tells the failure.
   */
  silent?: boolean | 'here'
  // biome-ignore lint/suspicious/noExplicitAny: each write knows the types of its own result and arguments
  success?: string | ((result: any, variables: any) => string | undefined)
  /** For what the player sees by itself, such as a sheet that closes: read aloud there, and shown to whoever has left it. */
  successElsewhere?: string
  // biome-ignore lint/suspicious/noExplicitAny: likewise
  errorTitle?: string | ((failure: Error, variables: any) => string)
  /** A refusal stands beside what was pressed: no toast repeats it. */
  showsRefusal?: boolean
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

/** Of each write under way, whether whoever sent it is still signed in. */
const sessions = new WeakMap<MutationFunctionContext, () => boolean>()

/** What a player did is told to nobody else. */
export function isOthers(write: MutationFunctionContext): boolean {
  return !write.meta?.endsSession && sessions.get(write)?.() === false
}

/** The one cache of server data, and what the player hears of reads and writes that fail. */
export function makeQueryClient(): QueryClient {
  const reads = failedReads()
  const queryCache = new QueryCache({
    onError: (error, query) => {
      missing.failed(query, error)
      if (query.meta?.silent) return
      reads.failed(JSON.stringify(query.queryKey))
    },
    onSuccess: (_answer, query) => {
      missing.came(query)
      reads.recovered(JSON.stringify(query.queryKey))
    },
  })
  const missing = askForMissing(queryCache)
  const queryClient = new QueryClient({
    queryCache,
    mutationCache: new MutationCache({
      onMutate: (_variables, _mutation, write) => void sessions.set(write, watchSession()),
      onSuccess: (result, variables, _context, _mutation, write) => {
        const { meta } = write
        if (!meta?.success || meta.silent || isOthers(write)) return
        const { success } = meta
        const words = typeof success === 'string' ? success : success(result, variables)
        if (words) toast.success(words)
      },
      onError: (error, variables, _context, _mutation, write) => {
        const { meta } = write
        if (meta?.silent || isOthers(write)) return
        if (!meta?.showsRefusal || isUnheard(error)) tellFailure(error, variables, meta)
      },
      onSettled: (_result, failure, _variables, _context, _mutation, write) => {
        const { meta, mutationKey } = write
        if (!meta?.changes) return
        // Nobody is here to read it for. Whoever is back by now hasn't seen yet what it changed.
        if (isOthers(write) && !isSignedIn()) return
        const isRead = markChanged(queryClient, meta.changes, !failure, mutationKey)
        // A refusal mostly means that things have moved on. It is told at once.
        if (!failure && !meta.tellsAll) return isRead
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
      // Held back while offline, an order would go out minutes later at an old price.
      mutations: { retry: false, networkMode: 'always' },
    },
  })
  return queryClient
}

/** By failure: the toast that tells of it. */
const toldIn = new WeakMap<Error, number>()

/** Tells in a toast how a write failed. */
export function tellFailure(error: Error, variables: unknown, { errorTitle }: WriteMeta = {}) {
  if (error instanceof KeptBack) return
  const title = typeof errorTitle === 'function' ? errorTitle(error, variables) : errorTitle
  const message = errorMessage(error)
  // Without an answer nobody knows that it failed: no title may say so.
  if (isUnheard(error)) return void toast.warning(message)
  const told = toast.error(title ? `${title} — ${message}` : message)
  if (told !== undefined) toldIn.set(error, told)
}

/** The same has been sent again and answered: what is still told of before would be taken for that answer. */
export function untellFailure(error: Error | undefined) {
  const told = error && toldIn.get(error)
  if (told !== undefined) toast.dismiss(told)
}

export function isUnheard(error: unknown): boolean {
  return error instanceof UnheardAnswer || error instanceof UnansweredError
}

/** Gathers failed reads into one notice, which comes at most once in a while. */
function failedReads() {
  const reported = new Set<string>()
  let noticeIsDue = false
  let lastNoticeAt = Number.NEGATIVE_INFINITY

  const tell = () => {
    // A slow phone may still be drawing the app: nobody would see it.
    if (!areToastsShown()) return void setTimeout(tell, GATHER_MS)
    noticeIsDue = false
    lastNoticeAt = Date.now()
    toast.error(TROUBLE)
  }
  return {
    failed(key: string) {
      if (reported.has(key)) return
      reported.add(key)
      setTimeout(() => reported.delete(key), SAME_READ_MS)

      if (noticeIsDue || Date.now() - lastNoticeAt < NOTICE_PAUSE_MS) return
      noticeIsDue = true
      setTimeout(tell, GATHER_MS)
    },
    recovered: (key: string) => reported.delete(key),
  }
}
