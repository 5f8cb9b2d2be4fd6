import { getOrderActivity, type OrderActivity } from '@quorvex/api'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useAccountQuery } from '@quorvex/frame/player'
import { RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'

/** How often the game of an open page is looked at: nothing else tells of its start and its score. */
const GAME_MS = 30_000

/** An order and its story. */
export function useOrderActivity(orderId: string) {
  return useAccountQuery({
    queryKey: ['orderActivity', orderId],
    queryFn: () => getOrderActivity(orderId),
    enabled: orderId !== '',
    refetchInterval: query => (isPlayed(query.state.data) ? GAME_MS : false),
    ...RECORD_QUERY_OPTIONS,
  })
}

function isPlayed({ contest }: OrderActivity = {}): boolean {
  return !!contest && !gameStatus({ event_id: contest.contest_id, status: contest.status }).final
}
