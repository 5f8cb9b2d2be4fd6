import { LONGEST_CALL_MS, watchSession } from '@quorvex/api'
import { type Change as Changed, markChanged, type OwnKey } from '@quorvex/frame/freshness'
import {
  hashKey,
  type MutationMeta,
  type Query,
  type QueryClient,
  useQueryClient,
} from '@tanstack/react-query'
import { mayBeDone } from './outcomes'
import { sendOrFind } from './sendOrFind'
import { useWrite } from './useWrite'

/** What players choose as fast as fingers go, and the record that holds it. */
export type Choice<Answer, Change> = {
  /** All entries of the cache that begin so show it. */
  queryKey: OwnKey
  read: () => Promise<Answer>
  /** Sends only what was changed: the rest may be somebody else's choice meanwhile. */
  send: (change: Change) => Promise<unknown>
  /** The record with the change made. */
  apply: (answer: Answer, change: Change) => Answer
  /** Whether it counts only once it is saved, and doesn't show before. */
  waits?: (answer: Answer, change: Change) => boolean
  /** Which of the record's choices it is, where there are several. */
  itemOf?: (change: Change) => unknown
  /** What is read anew when the last one is settled. */
  changes: Changed
  meta?: Omit<MutationMeta, 'success' | 'changes'> & { success?: string }
}

/** Choices about one record that the service doesn't have yet. */
type UnderWay<Answer, Change> = {
  /** What it has, as far as it was read. */
  known: Map<Query, Answer>
  /** The oldest first: that one is being sent. */
  waiting: Change[]
  /** One may still be on its way, and come after those sent later. */
  isUnheard?: boolean
  /** Whoever chose is still signed in. */
  stillLasts: () => boolean
  stopWatching: () => void
}

const recordsOf = new WeakMap<QueryClient, Map<string, UnderWay<unknown, unknown>>>()

/**
 * Each choice shows at once, unless it `waits`, whatever is read meanwhile. They are sent one after the other, and the last one
 * counts: what was chosen anew before its turn came isn't sent. After a refusal the record shows what the
 * service has, and after a lost answer it is read to see: once more when no call can be under way any longer.
 */
export function useChoice<Answer, Change>(choice: Choice<Answer, Change>) {
  const queryClient = useQueryClient()
  const { queryKey, read, send, apply, waits, itemOf, changes, meta } = choice
  const name = hashKey(queryKey)
  const records = recordsIn<Answer, Change>(queryClient)

  const showIn = (answer: Answer, change: Change) =>
    waits?.(answer, change) ? answer : apply(answer, change)
  const show = ({ known, waiting, stillLasts }: UnderWay<Answer, Change>) => {
    if (!stillLasts()) return
    for (const [query, answer] of known) {
      // Whoever signed out has taken it along.
      if (queryClient.getQueryCache().get(query.queryHash) !== query) continue
      const { isInvalidated, dataUpdatedAt } = query.state
      queryClient.setQueryData(query.queryKey, waiting.reduce(showIn, answer), {
        updatedAt: isInvalidated ? 0 : dataUpdatedAt,
      })
    }
  }

  const begin = (): UnderWay<Answer, Change> => {
    const cache = queryClient.getQueryCache()
    const entries = cache.findAll({ queryKey }).filter(({ state }) => state.data !== undefined)
    const record: UnderWay<Answer, Change> = {
      known: new Map(entries.map(query => [query, query.state.data as Answer])),
      waiting: [],
      stillLasts: watchSession(),
      stopWatching: cache.subscribe(({ type, query, ...event }) => {
        const action = type === 'updated' && 'action' in event ? event.action : undefined
        if (action?.type !== 'success' || action.manual || !record.known.has(query)) return
        record.known.set(query, query.state.data as Answer)
        show(record)
      }),
    }
    records.set(name, record)
    return record
  }

  /** Of whoever is signed in now. */
  const current = () => {
    const record = records.get(name)
    return record?.stillLasts() ? record : undefined
  }

  const noteUnheard = (failure: unknown): never => {
    const record = current()
    if (record && mayBeDone(failure)) record.isUnheard = true
    throw failure
  }

  const isOutdated = (change: Change) => {
    const [, ...later] = current()?.waiting ?? []
    return later.some(other => hashKey([itemOf?.(other)]) === hashKey([itemOf?.(change)]))
  }

  return useWrite({
    mutationFn: async (change: Change) => {
      // What waited for its turn while its player signed out isn't the next one's choice.
      if (!current()?.waiting.includes(change) || isOutdated(change)) return false
      const isMade = async () => {
        const answer = await read()
        return hashKey([apply(answer, change)]) === hashKey([answer]) || undefined
      }
      try {
        await sendOrFind<unknown>(() => send(change).catch(noteUnheard), isMade)
        return true
      } catch (failure) {
        if (isOutdated(change)) return false
        throw failure
      }
    },
    repeats: true,
    scope: { id: `choice ${name}` },
    onMutate: change => {
      const record = current() ?? begin()
      record.waiting.push(change)
      show(record)
      return record
    },
    onSuccess: async (isSent, change, { known }) => {
      if (!isSent) return
      // A read from before would take the choice back.
      await queryClient.cancelQueries({ queryKey })
      for (const [query, answer] of known) known.set(query, apply(answer, change))
    },
    onSettled: (_isSent, _failure, _change, record) => {
      if (!record) return
      record.waiting.shift()
      show(record)
      if (record.waiting.length > 0) return
      record.stopWatching()
      if (records.get(name) === record) records.delete(name)
      const readAnew = () => void markChanged(queryClient, changes, false)
      readAnew()
      if (record.isUnheard) setTimeout(readAnew, LONGEST_CALL_MS)
    },
    meta: { ...meta, success: isSent => (isSent ? meta?.success : undefined) },
  })
}

function recordsIn<Answer, Change>(queryClient: QueryClient) {
  const records = recordsOf.get(queryClient) ?? new Map()
  recordsOf.set(queryClient, records)
  return records as Map<string, UnderWay<Answer, Change>>
}
