import type { BoardContest, BoardResponse, ContestType } from '@quorvex/api'
import { useOwnOrdersIn } from '@quorvex/exchange/books'
import { replaceEqualDeep, useQuery } from '@tanstack/react-query'
import { useEffect, useReducer, useState } from 'react'
import { type BoardScope, boardQuery } from './boardQuery'
import { useLiveGames } from './useLiveGames'
import { contestWithoutOwnOffers } from './withoutOwnOffers'

type BoardGame = Pick<BoardContest, 'contest_id' | 'contest_type'>

const NO_GAMES: BoardGame[] = []

const HIDDEN_RENDER_MS = 3_000

/**
 * Returns a board's contests without their prices, so that a list doesn't re-render when prices change. Each
 * row reads its own prices with `useBoardGame`. The caller can add games that it lists as well: they get the
 * same pushes.
 */
export function useBoardOutline(scope: BoardScope | undefined, extraGames: BoardGame[] = NO_GAMES) {
  const [select] = useState(createOutlineSelector)
  const query = boardQuery(scope)
  const board = useQuery({ ...query, select, enabled: scope !== undefined })
  // Pushes aren't applied to the popular board.
  const isPushed = scope !== undefined && !('popular' in scope)
  useLiveGames([...(board.data ?? []), ...extraGames], isPushed ? query.queryKey : undefined)
  return board
}

/**
 * Returns the result of `view` for one contest on a board. The caller re-renders only when the result
 * changes, and unchanged parts stay the same objects. While it isn't visible, it only re-renders every few
 * seconds.
 */
export function useBoardGame<View>(
  scope: BoardScope | undefined,
  type: ContestType,
  id: string,
  view: (contest: BoardContest) => View,
  isVisible = true,
): View | undefined {
  const [memoisedView] = useState(() => createViewMemo<View>())
  const ownOrders = useOwnOrdersIn(id)
  const { data } = useQuery({
    ...boardQuery(scope),
    select: ({ contests = [] }) => {
      const contest = contests.find(
        ({ contest_type, contest_id }) => contest_type === type && String(contest_id) === id,
      )
      return memoisedView(contest && contestWithoutOwnOffers(contest, ownOrders), view)
    },
    // The list around this row fetches the board.
    enabled: false,
    subscribed: isVisible,
  })
  useOccasionalRender(!isVisible)
  return data
}

/**
 * Re-renders the caller every few seconds. The interval is random, because re-rendering all rows at once
 * would take longer than a frame.
 */
function useOccasionalRender(isOn: boolean) {
  const [, rerender] = useReducer((renderCount: number) => renderCount + 1, 0)
  useEffect(() => {
    if (!isOn) return
    const timer = setInterval(rerender, HIDDEN_RENDER_MS * (1 + Math.random()))
    return () => clearInterval(timer)
  }, [isOn])
}

/**
 * Memoises `view` for one row: every push runs the `select` functions of all visible rows, but changes few of
 * their contests.
 */
function createViewMemo<View>() {
  let lastInput: { contest?: BoardContest; view?: (contest: BoardContest) => View } = {}
  let last: View | undefined
  return (contest: BoardContest | undefined, view: (contest: BoardContest) => View) => {
    if (contest !== lastInput.contest || view !== lastInput.view) {
      last = contest && replaceEqualDeep(last, view(contest))
      lastInput = { contest, view }
    }
    return last
  }
}

/** Returns the same array as before if only prices have changed. */
function createOutlineSelector() {
  let outline: BoardContest[] = []
  return ({ contests = [] }: BoardResponse) => {
    outline = replaceEqualDeep(outline, contests.map(outlineOf))
    return outline
  }
}

function outlineOf(contest: BoardContest): BoardContest {
  const { contest_id, contest_type, title, scheduled_datetime, parent, participants } = contest
  return {
    contest_id,
    contest_type,
    title,
    scheduled_datetime,
    parent,
    participants,
    markets: contest.markets?.map(({ market_id }) => ({ market_id })) ?? [],
  }
}
