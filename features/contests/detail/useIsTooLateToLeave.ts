import type { CalcuttaDetail, CompetitionDetail, EngagementDetail, PollDetail } from '@quorvex/api'
import { useHasSeenQuestion, useMyPicks } from '@quorvex/exchange/engagements'
import { gameStatus, scheduleGroup } from '@quorvex/exchange/schedule'
import { useNow } from '@quorvex/frame/dates'
import { useApi } from '@quorvex/frame/session'
import { useGamesQuery } from '../games'
import { gamesOf } from '../play/competition/pickBoard'

/**
 * Whether it is too late for the player to leave an open contest: a game that they picked has started, they
 * have seen a question, or they hold the highest bid in an auction. Undefined while this is loading.
 */
export function useIsTooLateToLeave({ engagement, detail }: EngagementDetail): boolean | undefined {
  const { engagement_key: key, engagement_type: type } = engagement
  const { playerId } = useApi()
  const { contracts = [] } = detail as CompetitionDetail
  const { items = [] } = detail as CalcuttaDetail
  const { my_responses = [] } = detail as PollDetail
  const picked = useMyPicks(type === 'competition' ? key : '')
  const schedule = useGamesQuery(gamesOf(contracts))
  const games = schedule.data ?? []
  const now = useNow(games.map(({ scheduled_datetime }) => scheduled_datetime))
  const hasSeenQuestion = useHasSeenQuestion(key)

  const { picks = [], parlays = [] } = picked.data ?? {}
  const allPicks = [...picks, ...parlays.flatMap(({ legs = [] }) => legs)]
  const hasStarted = contracts.some(({ order_context_hash, event_id, event_type }) => {
    const game = games.find(each => String(each.event_id) === String(event_id))
    // Unlike a game, a tournament that is being played doesn't stop players from leaving.
    const isUnderWay = event_type !== 'tournament' && scheduleGroup(game, now) === 'live'
    const preventsLeaving = isUnderWay || gameStatus(game).final
    return preventsLeaving && allPicks.some(pick => pick.order_context_hash === order_context_hash)
  })
  const isLeading = items.some(({ winning_player_id: leader }) => String(leader) === playerId)
  const isTooLate = hasStarted || hasSeenQuestion || my_responses.length > 0 || isLeading
  return isTooLate || (picked.isLoading || schedule.isLoading ? undefined : false)
}
