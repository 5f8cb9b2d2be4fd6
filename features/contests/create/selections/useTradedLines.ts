import { type BoardContest, getTradedLines, type TradedLine } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { type UseQueryResult, useQueries } from '@tanstack/react-query'

type Traded = Pick<BoardContest, 'contest_id' | 'contest_type'>

/** Fetches the lines at which contests were traded, keyed by the contest's id as a string. */
export function useTradedLines(contests: Traded[]): Map<string, TradedLine[]> {
  const { ready } = useApi()
  const contestKeys = contests
    .map(({ contest_type, contest_id }) => `${contest_type}:${contest_id}`)
    // Sorted, so that the queries stay the same when only the order of the games changes.
    .sort((one, other) => one.localeCompare(other))
  return useQueries({
    queries: contestKeys.map(contest => {
      const [type = '', id = ''] = contest.split(':')
      return {
        queryKey: ['create', 'tradedLines', type, id],
        queryFn: async () => ({ id, lines: (await getTradedLines(type, id)).lines ?? [] }),
        enabled: ready && id !== '',
        staleTime: 60_000,
        // These lines are optional: without them, the order book decides the line.
        retry: false,
        meta: { silent: true },
      }
    }),
    combine: linesByContest,
  })
}

function linesByContest(queries: UseQueryResult<{ id: string; lines: TradedLine[] }>[]) {
  const found = queries.flatMap(({ data }) => (data && data.lines.length > 0 ? [data] : []))
  return new Map(found.map(({ id, lines }) => [id, lines]))
}
