import { latestEntryClose, pickCapacity } from '../selections/contracts'
import { type CreateExtras, countOf } from './fields'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS

const FROM_KICKOFF: Record<CreateExtras['squares_close_offset'], number> = {
  '-10m': -10 * MINUTE_MS,
  '-5m': -5 * MINUTE_MS,
  kickoff: 0,
  '5m': 5 * MINUTE_MS,
  '10m': 10 * MINUTE_MS,
}

const BEFORE_LATEST = { deadline: 0, '1h': HOUR_MS, '3h': 3 * HOUR_MS }

/** When entries to a pick'em or wager close. Selections that start at no known time tell nothing. */
export function competitionCloses(extras: CreateExtras) {
  const { contracts, competition_type_id, max_pick_count, close_offset } = extras
  // A pick'em closes while a full entry can still be made, a wager when nothing is left to stake on.
  const picks = competition_type_id === '1' ? countOf(max_pick_count) : 1
  const latestClose = latestEntryClose(contracts, picks)
  const firstStart = latestEntryClose(contracts, pickCapacity(contracts))
  if (latestClose === undefined) return { latestClose, firstStart, impliedClose: undefined }
  const impliedClose =
    close_offset === 'first'
      ? (firstStart ?? latestClose)
      : latestClose - BEFORE_LATEST[close_offset]
  return { latestClose, firstStart, impliedClose }
}

export function squaresCloseOf(kickoff: number, offset: CreateExtras['squares_close_offset']) {
  return kickoff + FROM_KICKOFF[offset]
}
