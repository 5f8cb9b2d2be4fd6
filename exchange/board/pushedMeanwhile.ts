import type { BoardAnswer, BoardContest } from '@quorvex/api'

type Pushed = Map<string, BoardContest>

/** One for each read that is under way. */
const pushedMeanwhile = new Set<Pushed>()

/** For the boards that are being read just now: their answers may be older than these pushes. */
export function keepForReads(pushed: Pushed) {
  for (const kept of pushedMeanwhile) {
    for (const [key, contest] of pushed) kept.set(key, contest)
  }
}

/** Reads a board, and puts in what was pushed meanwhile. */
export async function readUnderPushes(read: () => Promise<BoardAnswer>): Promise<BoardAnswer> {
  const kept: Pushed = new Map()
  pushedMeanwhile.add(kept)
  try {
    const board = await read()
    if (kept.size === 0) return board
    const contests = board.contests?.map(contest => kept.get(keyOf(contest)) ?? contest)
    return { ...board, contests }
  } finally {
    pushedMeanwhile.delete(kept)
  }
}

/** A game and a tournament may share an id. */
export function keyOf({
  contest_type,
  contest_id,
}: {
  contest_type: unknown
  contest_id: unknown
}) {
  return `${contest_type}:${contest_id}`
}
