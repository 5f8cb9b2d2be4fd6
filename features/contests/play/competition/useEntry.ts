import type { CompetitionContract, CompetitionPick } from '@quorvex/api'
import { useMyPicks, usePicksUnderWay } from '@quorvex/exchange/engagements'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useWatchPrices } from '@quorvex/frame/realtime'
import type { PlayProps } from '../playProps'
import { useContestGames } from './boards'
import { buildPickBoard, type PickBoardContest, type PickBoardSide } from './pickBoard'
import { countEntries, hashOf, isClosedForPlay, type Picking, sidesOf, talliesOf } from './picks'
import { isWager, pickBounds } from './rules/rules'

/** The board of a contest, and what the player has on it. */
export function useEntry({ detail: contest, canPlay }: PlayProps<'competition'>) {
  const { engagement, detail } = contest
  const { contracts = [] } = detail
  const games = gamesOf(contracts)
  const { boards, statuses, isAwaited } = useContestGames(games)
  const definitions = useMarketDefsMap()
  useWatchPrices(contracts.map(contract => contract.order_context_hash))
  const own = useMyPicks(engagement.engagement_key)
  const underWay = usePicksUnderWay()

  const { picks = [], parlays = [] } = own.data ?? {}
  const tallies = talliesOf(picks)
  const open = contracts.filter(({ status = 'open' }) => status === 'open')
  const board = buildPickBoard(open, { boards, statuses, definitions })
  const isOpen = (game: PickBoardContest) => !isClosedForPlay(game, isWager(detail))
  const hasPicked = (side: PickBoardSide) => tallies.has(hashOf(side))
  const isRunning = engagement.status === 'open' || engagement.status === 'locked'
  const picking: Picking = {
    // Unread picks are not no picks.
    canPlay: canPlay && own.data !== undefined,
    isWager: isWager(detail),
    isUnderWay: isRunning && board.some(isOpen),
    canSwap: board.some(game => isOpen(game) && sidesOf(game).some(hasPicked)),
    tallies,
    underWay,
    limit: pickBounds(detail).most,
    entriesMade: countEntries(picks, parlays),
    // Visitors have staked nothing yet.
    balance: Number(detail.wager_balance ?? detail.starting_balance ?? 0),
  }
  return {
    board,
    /**
     * The games are on their way, on whose times the order of the board hangs, or the player's picks:
     * before these nothing can be pressed, and wagers make their games higher.
     */
    isReading: isAwaited || own.isLoading,
    picking,
    parlays,
    notes: gradeNotes(picks, contracts),
    own,
  }
}

/** In the order of their first selection. */
function gamesOf(contracts: CompetitionContract[]) {
  const types = new Map(
    contracts.map(({ event_id, event_type }) => [String(event_id), event_type] as const),
  )
  return [...types].map(([id, type]) => ({ id, type }))
}

/** The contract's title, for lines that name an outcome outside its game. */
export function titleIn(contracts: CompetitionContract[] = [], hash: string): string {
  return contracts.find(({ order_context_hash }) => order_context_hash === hash)?.title ?? hash
}

function gradeNotes(picks: CompetitionPick[], contracts: CompetitionContract[]): string[] {
  return picks.flatMap(({ grade_note: note, result_ind, order_context_hash }) =>
    note && !result_ind
      ? `${titleIn(contracts, order_context_hash)} — not graded yet: ${note}`
      : [],
  )
}
