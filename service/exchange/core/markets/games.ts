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
import { closeOffers, settleParlays } from '../parlays'
import { publish } from '../publish'
import { closeMarkets, pairsOf, settle } from '../settlement'
import { cancel } from '../trading/orders'
import { evenLine } from './chances'
import { defaultMarkets } from './definitions'
import { subjectsOf } from './outcomes'
import { OutcomePair } from './pair'

type NewGame = {
  /** Defaults to the first league. */
  league_id?: string
  /** The teams' names. Without them, two teams of the league play. */
  away?: string
  home?: string
  starts_in_minutes?: number
}

type GameUpdate = {
  status?: 'live' | 'final' | 'postponed'
  away_score?: number
  home_score?: number
  /** Pays the game out with its current score. */
  settle?: boolean
}

const STARTS_IN_MINUTES = 120

/** Opens a game with all markets of its league, but without any offers. */
export function openGame(world: World, wanted: NewGame) {
  const league = wanted.league_id === undefined ? LEAGUES[0] : leagueById(wanted.league_id)
  if (!league || league.sport.name === 'tennis') throw new Refusal(404, 'There is no such league.')
  const { starts_in_minutes = STARTS_IN_MINUTES } = wanted
  const contest = scheduleContest(world, {
    contest_type: 'team',
    league,
    competitors: [pickTeam(world, league, wanted.away, 0), pickTeam(world, league, wanted.home, 1)],
    starts_at: world.clock.now() + starts_in_minutes * 60_000,
  })
  openMarkets(world, contest)
  const { contest_id, title } = contest
  return { contest_id, contest_type: 'team' as const, title, outcomes: outcomesOn(contest) }
}

/** Opens the markets that fit the contest. Markets that are already open stay as they are. */
export function openMarkets(world: World, contest: Contest) {
  const { markets } = exchangeIn(world)
  const open = markets.get(contest.contest_id) ?? new Map<string, Pair[]>()
  for (const { market_id } of defaultMarkets(contest)) {
    if (!open.has(market_id)) open.set(market_id, [])
  }
  markets.set(contest.contest_id, open)
  publish(world, () => exchangeIn(world).changes.contests.add(contest))
}

/** Changes a game's score and status, and pays it out if `settle` is set. */
export function updateGame(world: World, contest_id: string, move: GameUpdate) {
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
  // Publish the settlement as a second update. The first one has cancelled all working
  // orders. If a sale order disappeared in the same update as the position that it sells, the
  // contracts would seem to be sold.
  publish(world, () => {
    settleGame(world, contest)
    exchangeIn(world).changes.contests.add(contest)
  })
}

function changeStatus(world: World, contest: Contest, status: 'live' | 'final' | 'postponed') {
  closePregameOffers(world, contest)
  if (status === 'live') startEarly(world, contest)
  setStatus(world, contest, status)
  if (status !== 'live') return closeMarkets(world, contest)
  // The closed markets of a postponed game show their last offers. Remove these,
  // because the game can be traded again.
  for (const pair of pairsOf(world, contest)) pair.lastOffers = undefined
}

function settleGame(world: World, contest: Contest) {
  settle(world, contest)
  settleParlays(world, contest)
  if (contest.status !== 'postponed') setStatus(world, contest, 'closed')
}

/**
 * Records the last prices before a scheduled contest starts or ends. Also refunds the parlay
 * offers on it that nobody has taken.
 */
function closePregameOffers(world: World, contest: Contest) {
  if (contest.status !== 'scheduled') return
  for (const pair of pairsOf(world, contest)) pair.closingPrice = pair.trades.at(-1)?.price
  closeOffers(world, contest)
}

/**
 * Changes the start time to now when a game starts early. Orders that were to expire at the planned start
 * expire now as well. Otherwise somebody could fill them at prices that the running game has made stale.
 */
function startEarly(world: World, contest: Contest) {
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

/** Creates a new team if a name is given. Otherwise takes the league's teams in rotation. */
function pickTeam(world: World, league: League, name: string | undefined, index: number) {
  const { competitors, sport } = league
  const existing = name
    ? undefined
    : competitors[(sportsIn(world).contests.size * 2 + index) % competitors.length]
  return existing ?? newTeam(sport, world.newId, name ?? '')
}

/**
 * Returns the outcomes that can be traded on a contest, at the lines where both sides are equally likely.
 * Those of the winner market come first.
 */
export function outcomesOn(contest: Contest) {
  return defaultMarkets(contest).flatMap(definition =>
    subjectsOf(contest, definition).flatMap(subject => {
      const line = evenLine(contest, definition, subject)
      return new OutcomePair(contest, definition, subject, line).outcomes.map(outcome => ({
        order_context_hash: outcome.key,
        market: definition.description,
        side: outcome.side,
        line: outcome.line,
        title: outcome.title,
      }))
    }),
  )
}
