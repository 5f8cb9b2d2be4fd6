import type { CompetitionContract, CompetitionPick } from '@quorvex/api'
import { useMyPicks } from '@quorvex/exchange/engagements'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useWatchPrices } from '@quorvex/frame/realtime'
import { useContestBoards, useContestStatuses } from '../../games'
import type { PlayProps } from '../playProps'
import { buildPickBoard, gamesOf } from './pickBoard'
import { countEntries, type PickState, tallyPicks } from './picks'
import { isWager, pickBounds } from './rules/rules'

/** Builds the board of a contest, with the player's picks on it. */
export function usePickBoard({ detail: contest, canPlay }: PlayProps<'competition'>) {
  const { engagement, detail } = contest
  const { contracts = [] } = detail
  const games = gamesOf(contracts)
  const boards = useContestBoards(games)
  const statuses = useContestStatuses(games)
  const definitions = useMarketDefsMap()
  useWatchPrices(contracts.map(contract => contract.order_context_hash))
  const ownPicks = useMyPicks(engagement.engagement_key)

  const { picks = [], parlays = [] } = ownPicks.data ?? {}
  const open = contracts.filter(({ status = 'open' }) => status === 'open')
  const board = buildPickBoard(open, { boards, statuses, definitions })
  const pickState: PickState = {
    // Until the player's picks have loaded, nothing can be picked: there may already be some.
    canPlay: canPlay && ownPicks.data !== undefined,
    isWager: isWager(detail),
    tallies: tallyPicks(picks),
    limit: pickBounds(detail).max,
    entriesMade: countEntries(picks, parlays),
    // Visitors have no balance in the contest yet, so they see the starting balance.
    balance: detail.wager_balance ?? detail.starting_balance ?? 0,
  }
  return {
    board,
    pickState,
    parlays,
    notes: gradeNotes(picks, contracts),
    ownPicks,
  }
}

/** Returns an outcome's title, for texts that don't show its game. */
export function outcomeTitle(contracts: CompetitionContract[] = [], hash: string): string {
  return contracts.find(({ order_context_hash }) => order_context_hash === hash)?.title ?? hash
}

function gradeNotes(picks: CompetitionPick[], contracts: CompetitionContract[]): string[] {
  return picks.flatMap(({ grade_note: note, result_ind, order_context_hash }) =>
    note && !result_ind
      ? `${outcomeTitle(contracts, order_context_hash)} — not graded yet: ${note}`
      : [],
  )
}
