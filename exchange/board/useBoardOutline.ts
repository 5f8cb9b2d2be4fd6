import type { BoardAnswer, BoardContest, ContestType } from '@quorvex/api'
import { useOwnOrdersIn } from '@quorvex/exchange/books'
import { replaceEqualDeep, useQuery } from '@tanstack/react-query'
import { useEffect, useReducer, useState } from 'react'
import { type BoardScope, boardQuery } from './boardQuery'
import { othersOffersIn } from './othersOffers'
import { useLiveGames } from './useLiveGames'

type BoardGame = Pick<BoardContest, 'contest_id' | 'contest_type'>

const NONE: BoardGame[] = []

const OUT_OF_SIGHT_MS = 3_000

/**
 * What a board lists, without the prices: a list rests while they change, and its rows follow their
 * own with `useBoardGame`. Games that the caller shows beside it are followed too.
 */
export function useBoardOutline(scope: BoardScope | undefined, shown: BoardGame[] = NONE) {
  const [select] = useState(outliner)
  const query = boardQuery(scope)
  const board = useQuery({ ...query, select, enabled: scope !== undefined })
  // No push reaches the popular board.
  const isPushed = scope !== undefined && !('popular' in scope)
  useLiveGames([...(board.data ?? []), ...shown], isPushed ? query.queryKey : undefined)
  return board
}

/**
 * What `view` makes of one contest of a board that is on the screen. The caller is drawn anew when
 * that changes, and finds all parts that didn't as they were. Out of sight that may wait: the caller
 * is drawn anew now and then, and at once when it comes into sight.
 */
export function useBoardGame<View>(
  scope: BoardScope | undefined,
  type: ContestType,
  id: string,
  view: (contest: BoardContest) => View,
  isSeen = true,
): View | undefined {
  const [look] = useState(() => viewer<View>())
  const own = useOwnOrdersIn(id)
  const { data } = useQuery({
    ...boardQuery(scope),
    select: ({ contests = [] }) => {
      const contest = contests.find(
        ({ contest_type, contest_id }) => contest_type === type && String(contest_id) === id,
      )
      return look(contest && othersOffersIn(contest, own), view)
    },
    // The list reads the board.
    enabled: false,
    subscribed: isSeen,
  })
  useLookingNowAndThen(!isSeen)
  return data
}

/** Draws the caller anew now and then. Each at its own time: all rows at once would hold up a frame. */
function useLookingNowAndThen(isOn: boolean) {
  const [, lookAgain] = useReducer((looks: number) => looks + 1, 0)
  useEffect(() => {
    if (!isOn) return
    const looking = setInterval(lookAgain, OUT_OF_SIGHT_MS * (1 + Math.random()))
    return () => clearInterval(looking)
  }, [isOn])
}

/** Looks at a contest again only when it has changed: every push asks all rows on the screen. */
function viewer<View>() {
  let seen: { contest?: BoardContest; view?: (contest: BoardContest) => View } = {}
  let last: View | undefined
  return (contest: BoardContest | undefined, view: (contest: BoardContest) => View) => {
    if (contest !== seen.contest || view !== seen.view) {
      last = contest && replaceEqualDeep(last, view(contest))
      seen = { contest, view }
    }
    return last
  }
}

/** Gives the same outline again for as long as only prices have changed. */
function outliner() {
  let outline: BoardContest[] = []
  return ({ contests = [] }: BoardAnswer) => {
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
