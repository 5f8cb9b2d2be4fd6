import { type EngagementDetail, type EngagementType, getEngagement } from '@quorvex/api'
import { centsOf } from '@quorvex/exchange/money'
import type { OwnKey } from '@quorvex/frame/freshness'
import type { MoneyWrite, Trace } from '@quorvex/frame/writes'
import type { QueryClient } from '@tanstack/react-query'
import { engagementKeys } from './queries'

/** What a player does in a contest, and what its records show of it then. */
export type Deed<Trail, Answer> = MoneyWrite<Trail, Answer> & {
  /** The names of those records that have been read already. */
  known: (queryClient: QueryClient, trail: Trail) => string[]
}

export type Source<Records> = {
  keyOf: (key: string) => OwnKey
  read: (key: string) => Promise<Records>
}

/** A contest. Its key names the type. */
export function contest<Type extends EngagementType>(): Source<EngagementDetail<Type>> {
  return {
    keyOf: engagementKeys.detail,
    read: key => getEngagement(key) as Promise<EngagementDetail<Type>>,
  }
}

type Words = Pick<MoneyWrite<unknown, unknown>, 'name' | 'noun'>

export function deed<Records, Trail, Answer>(
  { keyOf, read }: Source<Records>,
  words: Words,
  tracesIn: (records: Records, trail: Trail) => Trace<Answer>[],
): Deed<{ key: string } & Trail, Answer> {
  return {
    ...words,
    shownIn: 'at the contest',
    known: (queryClient, trail) => {
      const records: Records | undefined = queryClient.getQueryData(keyOf(trail.key))
      return records ? tracesIn(records, trail).map(({ name }) => name) : []
    },
    find: async trail => tracesIn(await read(trail.key), trail),
  }
}

export const THERE = 'there'

/** For what the records can show but once. Nobody reads its answer. */
export function onceSo(isSo: boolean | undefined): Trace<unknown>[] {
  return isSo ? [{ name: THERE, answer: {} }] : []
}

export function isSame(told: number | undefined, sought: number): boolean {
  return told === undefined || centsOf(Number(told)) === centsOf(sought)
}
