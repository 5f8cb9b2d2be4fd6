import { latestEntryClose, pickCapacity, upcomingStart } from '../selections/selections'
import { type CreateExtras, modeOf, parseCount } from './fields'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS

const FROM_KICKOFF: Record<CreateExtras['squares_close_offset'], number> = {
  '-10m': -10 * MINUTE_MS,
  '-5m': -5 * MINUTE_MS,
  kickoff: 0,
  '5m': 5 * MINUTE_MS,
  '10m': 10 * MINUTE_MS,
}

/**
 * Calculates when entries to a pick'em or wager contest close. Returns an empty object if no
 * selection has a start time in the future.
 */
export function competitionClosingTimes(extras: CreateExtras, now: number) {
  const { selections, max_pick_count, close_offset } = extras
  const ahead = selections.filter(selection => upcomingStart(selection, now))
  // Entries to a pick'em close when too few markets are left for a full entry. Entries to a wager contest
  // close when the last game starts.
  const latestClose =
    modeOf(extras) === 'pickem'
      ? latestEntryClose(selections, parseCount(max_pick_count), now)
      : latestEntryClose(ahead, 1, now)
  const firstStart = latestEntryClose(ahead, pickCapacity(ahead), now)
  if (latestClose === undefined || firstStart === undefined) return {}
  const closes: Record<CreateExtras['close_offset'], number> = {
    deadline: latestClose,
    '1h': latestClose - HOUR_MS,
    '3h': latestClose - 3 * HOUR_MS,
    first: firstStart,
  }
  return { latestClose, firstStart, closes, impliedClose: closes[close_offset] }
}

export function squaresClosingTime(kickoff: number, offset: CreateExtras['squares_close_offset']) {
  return kickoff + FROM_KICKOFF[offset]
}
