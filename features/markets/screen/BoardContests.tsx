import type { BoardContest, ContestType, Id } from '@quorvex/api'
import { createContext, type ReactNode, useContext } from 'react'

type Board = {
  contests: BoardContest[]
  /** The prices are still on their way. */
  pending: boolean
}

const BoardContext = createContext<Board>({ contests: [], pending: false })

type BoardContestsProps = Board & { children: ReactNode }

/**
 * Hands each card its contest. It goes past the list, which would measure all of its rows again for
 * every price that changes.
 */
export function BoardContests({ contests, pending, children }: BoardContestsProps) {
  return <BoardContext value={{ contests, pending }}>{children}</BoardContext>
}

/** A game and a tournament may share an id. */
export function useBoardContest(type: ContestType, id: Id) {
  const { contests, pending } = useContext(BoardContext)
  const contest = contests.find(
    ({ contest_type, contest_id }) => contest_type === type && String(contest_id) === String(id),
  )
  return { contest, pending }
}
