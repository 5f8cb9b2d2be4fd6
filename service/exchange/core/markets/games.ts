import {
  type Contest,
  contestById,
  isOpen,
  LEAGUES,
  type League,
  leagueById,
  newTeam,
  scheduleContest,
  scoreOf,
  setScore,
  setStatus,
  sportsIn,
} from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { exchangeIn, type Pair } from '../../state'
import { publish } from '../news'
import { closeOffers, settleParlays } from '../parlays'
import { closeMarkets, pairsOf, settle } from '../settlement'
import { cancel } from '../trading/orders'
import { evenLine } from './chances'
import { defaultMarkets } from './definitions'
import { subjectsOf } from './outcomes'
import { TwoOutcomes } from './pair'

type NewGame = {
  /** The first league when absent. */
  league_id?: string
  /** Names; teams of the league when absent. */
  away?: string
  home?: string
  starts_in_minutes?: number
}

type GameMove = {
  status?: 'live' | 'final' | 'postponed'
  away_score?: number
  home_score?: number
  /** Pays the game out as it stands. */
  settle?: boolean
}

const STARTS_IN_MINUTES = 120

/** Opens a game with its league's markets and no offers. */
export function openGame(world: World, wanted: NewGame) {
  const league = wanted.league_id === undefined ? LEAGUES[0] : leagueById(wanted.league_id)
  if (!league || league.sport.name === 'tennis') throw new Refusal(404, 'There is no such league.')
  const { starts_in_minutes = STARTS_IN_MINUTES } = wanted
  const contest = scheduleContest(world, {
    contest_type: 'team',
    league,
    competitors: [team(world, league, wanted.away, 0), team(world, league, wanted.home, 1)],
    starts_at: world.clock.now() + starts_in_minutes * 60_000,
  })
  openMarkets(world, contest)
  const { contest_id, title } = contest
  return { contest_id, contest_type: 'team' as const, title, outcomes: outcomesOn(contest) }
}

/** Opens the markets that fit the contest; those that are open stay as they are. */
export function openMarkets(world: World, contest: Contest) {
  const { markets } = exchangeIn(world)
  const open = markets.get(contest.contest_id) ?? new Map<string, Pair[]>()
  for (const { market_id } of defaultMarkets(contest)) {
    if (!open.has(market_id)) open.set(market_id, [])
  }
  markets.set(contest.contest_id, open)
  publish(world, () => exchangeIn(world).changes.contests.add(contest))
}

/** Moves a game on. Its markets close with it. */
export function moveGame(world: World, contest_id: string, move: GameMove) {
  const contest = contestById(world, contest_id)
  if (contest.status === 'closed') throw new Refusal(409, 'That game has been paid out.')
  const { away_score, home_score, settle } = move
  const status = move.status ?? (settle && isOpen(contest) ? 'final' : undefined)
  publish(world, () => {
    if (away_score !== undefined || home_score !== undefined) {
      const [away, home] = scoreOf(contest)
      setScore(contest, [away_score ?? away, home_score ?? home])
    }
    if (status) changeStatus(world, contest, status)
    exchangeIn(world).changes.contests.add(contest)
  })
  if (!settle) return
  // News of its own: a position that vanishes together with its working sale would seem sold.
  publish(world, () => {
    settleGame(world, contest)
    exchangeIn(world).changes.contests.add(contest)
  })
}

function changeStatus(world: World, contest: Contest, status: 'live' | 'final' | 'postponed') {
  leaveSchedule(world, contest)
  if (status === 'live') beginEarly(world, contest)
  setStatus(world, contest, status)
  if (status !== 'live') return closeMarkets(world, contest)
  // A game that was put off is traded again.
  for (const pair of pairsOf(world, contest)) pair.lastOffers = undefined
}

function settleGame(world: World, contest: Contest) {
  settle(world, contest)
  settleParlays(world, contest)
  if (contest.status !== 'postponed') setStatus(world, contest, 'closed')
}

/** What holds until a contest begins ends here: its closing prices are known, parlays are closed. */
function leaveSchedule(world: World, contest: Contest) {
  if (contest.status !== 'scheduled') return
  for (const pair of pairsOf(world, contest)) pair.closing = pair.trades.at(-1)?.price
  closeOffers(world, contest)
}

/**
 * The start moves forward to now, and with it the end of the orders that wait until then: in the
 * running game their prices would soon be old, and somebody would take them.
 */
function beginEarly(world: World, contest: Contest) {
  const { starts_at } = contest
  if (starts_at <= world.clock.now()) return
  contest.planned_at = starts_at
  contest.starts_at = world.clock.now()
  const entries = pairsOf(world, contest).flatMap(pair => pair.entries)
  for (const order of entries.flatMap(({ orders }) => orders)) {
    if (order.status === 'working' && order.expires_at === starts_at)
      cancel(world, order, 'expired')
  }
}

/** The league's own teams take turns; a name of one's own makes a new team. */
function team(world: World, league: League, name: string | undefined, place: number) {
  const { competitors, sport } = league
  const known = name
    ? undefined
    : competitors[(sportsIn(world).contests.size * 2 + place) % competitors.length]
  return known ?? newTeam(sport, world.newId, name ?? '')
}

/** What can be traded on a contest, at even lines. Its winner comes first. */
export function outcomesOn(contest: Contest) {
  return defaultMarkets(contest).flatMap(definition =>
    subjectsOf(contest, definition).flatMap(subject => {
      const line = evenLine(contest, definition, subject)
      return new TwoOutcomes(contest, definition, subject, line).outcomes.map(outcome => ({
        order_context_hash: outcome.key,
        market: definition.description,
        side: outcome.side,
        line: outcome.line,
        title: outcome.title,
      }))
    }),
  )
}
