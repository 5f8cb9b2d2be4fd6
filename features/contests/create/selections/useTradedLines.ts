import { type BoardContest, getTradedLines, type TradedLine } from '@quorvex/api'
import { useApi } from '@quorvex/frame/session'
import { type UseQueryResult, useQueries } from '@tanstack/react-query'

type Traded = Pick<BoardContest, 'contest_id' | 'contest_type'>

/** The lines at which some contests have traded, by the text of the contest's id. */
export function useTradedLines(contests: Traded[]): Map<string, TradedLine[]> {
  const { ready } = useApi()
  const wanted = contests
    .map(({ contest_type, contest_id }) => `${contest_type}:${contest_id}`)
    // The same games in another order are the same question.
    .sort((one, other) => one.localeCompare(other))
  return useQueries({
    queries: wanted.map(contest => {
      const [type = '', id = ''] = contest.split(':')
      return {
        queryKey: ['create', 'tradedLines', type, id],
        queryFn: async () => ({ id, lines: (await getTradedLines(type, id)).lines ?? [] }),
        enabled: ready && id !== '',
        staleTime: 60_000,
        // Without them the order book tells the line.
        retry: false,
        meta: { silent: true },
      }
    }),
    combine: byContest,
  })
}

function byContest(reads: UseQueryResult<{ id: string; lines: TradedLine[] }>[]) {
  const found = reads.flatMap(({ data }) => (data && data.lines.length > 0 ? [data] : []))
  return new Map(found.map(({ id, lines }) => [id, lines]))
}
