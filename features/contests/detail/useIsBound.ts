import type { CalcuttaDetail, CompetitionDetail, EngagementDetail, PollDetail } from '@quorvex/api'
import { useHasSeenQuestion, useMyPicks } from '@quorvex/exchange/engagements'
import { gameStatus } from '@quorvex/exchange/schedule'
import { useApi } from '@quorvex/frame/session'
import { useGameEvents } from '../play/competition/boards'
import { gamesOf } from '../play/competition/pickBoard'

/**
 * Whether the player has gone too far to leave an open contest: a game that they picked has started, they have seen
 * a question, or they lead in an auction.
 */
export function useIsBound({ engagement, detail }: EngagementDetail): boolean {
  const { engagement_key: key, engagement_type: type } = engagement
  const { playerId } = useApi()
  const { contracts = [] } = detail as CompetitionDetail
  const { items = [] } = detail as CalcuttaDetail
  const { my_responses = [] } = detail as PollDetail
  const { picks = [], parlays = [] } = useMyPicks(type === 'competition' ? key : '').data ?? {}
  const events = useGameEvents(gamesOf(contracts))
  const hasSeenQuestion = useHasSeenQuestion(key)

  const taken = [...picks, ...parlays.flatMap(({ legs = [] }) => legs)]
  const hasStarted = contracts.some(({ order_context_hash, event_id }) => {
    const { live, final } = gameStatus(events.get(String(event_id)))
    return (live || final) && taken.some(pick => pick.order_context_hash === order_context_hash)
  })
  const leads = items.some(({ winning_player_id: leader }) => String(leader) === playerId)
  return hasStarted || hasSeenQuestion || my_responses.length > 0 || leads
}
