import { type Contest, isSetOver, type Score, type Sport, scoreOf } from '@quorvex/service/sports'
import type { Random } from '@quorvex/service/world'
import { expectedAtStart, strengthOf } from '../core/markets/chances'
import { defaultMarkets } from '../core/markets/definitions'
import { subjectsOf } from '../core/markets/outcomes'

/**
 * The part of a contest that one step simulates. It is so short that rarely
 * more than one thing happens in it.
 */
const GAME_STEP = 1 / 240

/** The same for a tennis match, where one step is one game. A match has about two dozen. */
const MATCH_STEP = 1 / 24

/** `playedFraction` stops here until a match is decided, because the last set can take any time. */
const MAX_UNDECIDED = 0.99

/**
 * How often a team scores in a game, and the points for it. Points that are
 * listed more often are more likely.
 */
const SCORING: Partial<Record<Sport['name'], { times: number; points: number[] }>> = {
  football: { times: 4.4, points: [7, 7, 7, 3, 3] },
  basketball: { times: 51, points: [2, 2, 2, 3, 1] },
  soccer: { times: 1.35, points: [1] },
}

/**
 * The most times that a statistic increases in a game. Larger ones, such as
 * yards, increase by more at a time.
 */
const MAX_EVENTS = 30

/**
 * Plays a part of a contest, from 0 to 1: updates the scores, the statistics and the clock. Many small
 * parts lead to about the same results as a few large ones.
 */
export function play(contest: Contest, part: number, random: Random) {
  if (contest.contest_type === 'match') return playSets(contest, part, random)
  const until = Math.min(1, contest.playedFraction + part)
  const counts = expectedStats(contest)
  while (contest.playedFraction < until) {
    const before = contest.playedFraction
    contest.playedFraction = Math.min(until, before + GAME_STEP)
    const passed = contest.playedFraction - before
    score(contest, passed, random)
    for (const { key, mean } of counts) {
      const events = Math.min(mean, MAX_EVENTS)
      const increase = random() < events * passed ? Math.ceil((mean / events) * 2 * random()) : 0
      contest.stats.set(key, (contest.stats.get(key) ?? 0) + increase)
    }
  }
  const { periods } = contest.league.sport
  if (contest.playedFraction === 1 && contest.periods.length <= periods)
    playOvertime(contest, random)
  contest.time_detail = formatClock(contest)
}

function score(contest: Contest, passed: number, random: Random) {
  const { sport } = contest.league
  const scoring = SCORING[sport.name]
  const period = Math.min(sport.periods - 1, Math.floor(contest.playedFraction * sport.periods))
  while (contest.periods.length <= period) contest.periods.push([0, 0])
  const scores = contest.periods.at(-1)
  if (!scores || !scoring) return
  for (const side of [0, 1] as const) {
    const better = 0.75 + strengthOf(contest.competitors[side]) / 2
    if (random() >= scoring.times * better * passed) continue
    scores[side] += scoring.points[Math.floor(random() * scoring.points.length)] ?? 1
  }
}

/** Returns the statistics that the contest's markets are about, with their expected values. */
function expectedStats(contest: Contest): { key: string; mean: number }[] {
  return defaultMarkets(contest).flatMap(definition => {
    const { stat } = definition
    if (!stat) return []
    return subjectsOf(contest, definition).map(subject => ({
      key: subject.id ? `${subject.id}:${stat}` : stat,
      mean: expectedAtStart(contest, definition, subject).mean,
    }))
  })
}

/** Decides a tied game in overtime. In soccer, a draw is a result. */
function playOvertime(contest: Contest, random: Random) {
  const [away, home] = scoreOf(contest)
  const { name } = contest.league.sport
  if (away !== home || name === 'soccer') return
  const winner: Score = name === 'football' ? [3, 0] : [11, 8]
  contest.periods.push(random() < 0.5 ? winner : [winner[1], winner[0]])
}

/** Plays a tennis match game by game. The first player to win two sets wins. */
function playSets(contest: Contest, part: number, random: Random) {
  const [away, home] = contest.competitors
  const chance = 0.5 + (strengthOf(away) - strengthOf(home)) / 4
  for (let left = part; left > 0 && contest.playedFraction < 1; left -= MATCH_STEP) {
    const passed = Math.min(MATCH_STEP, left)
    contest.playedFraction = Math.min(MAX_UNDECIDED, contest.playedFraction + passed)
    const set = contest.periods.at(-1)
    if (!set) contest.periods.push([0, 0])
    else if (random() < passed / MATCH_STEP) set[random() < chance ? 0 : 1]++
    if (!set || !isSetOver(set)) continue
    if (Math.max(...scoreOf(contest)) === 2) contest.playedFraction = 1
    else contest.periods.push([0, 0])
  }
  contest.time_detail = `Set ${contest.periods.length}`
}

/** Returns the game clock, such as "Q3 7:42", or "63'" in soccer, where it counts up. */
function formatClock({ league, playedFraction, periods }: Contest): string {
  const { periods: regular, period_minutes, period_name, name } = league.sport
  const minutes = playedFraction * regular * period_minutes
  if (name === 'soccer') return `${Math.max(1, Math.ceil(minutes))}'`
  const left = periods.length * period_minutes - minutes
  const seconds = Math.max(0, Math.floor(left * 60))
  const clock = `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
  return periods.length > regular ? 'OT' : `${period_name}${periods.length} ${clock}`
}
