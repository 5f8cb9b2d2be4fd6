import {
  type Competitor,
  type Contest,
  contestsOf,
  type League,
  matchesOf,
  scheduleContest,
  scoreOf,
  sportsIn,
} from '@quorvex/service/sports'
import { pick, type Random, type World } from '@quorvex/service/world'
import { openMarkets, updateGame } from '../core/markets/games'
import { publish } from '../core/publish'
import { quoteContest } from './maker'
import { play } from './playing'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const CONTEST_MS = 2.5 * HOUR

/**
 * The time between the end of a game and its payout. Until then, players can compare their
 * positions with the closing price.
 */
const PAYOUT_AFTER_MS = 10 * MINUTE

const NEXT_EDITION_MS = 7 * DAY

const ROUNDS: Record<number, string> = { 8: 'Quarter-final', 4: 'Semi-final', 2: 'Final' }

/** Opens all markets of a contest, with offers by the house. */
export function openWithOffers(world: World, contest: Contest) {
  openMarkets(world, contest)
  quoteContest(world, contest)
}

type NewTournament = { title: string; starts_at: number; field: Competitor[] }

/** Opens a tournament whose winner can be traded long before it starts. */
export function openFutures(
  world: World,
  league: League,
  { title, starts_at, field }: NewTournament,
  stage?: 'future',
): Contest {
  const tournament = scheduleContest(world, {
    contest_type: 'tournament',
    league,
    competitors: [...field],
    title,
    starts_at,
    stage,
  })
  openWithOffers(world, tournament)
  return tournament
}

/** Opens a tournament together with the matches of its first round. */
export function openTournament(world: World, league: League, wanted: NewTournament) {
  openRound(world, openFutures(world, league, wanted), wanted.field)
}

function openRound(world: World, tournament: Contest, players: Competitor[]) {
  const start = Math.max(tournament.starts_at, world.clock.now() + HOUR)
  for (let index = 0; index + 1 < players.length; index += 2) {
    const match = scheduleContest(world, {
      contest_type: 'match',
      league: tournament.league,
      competitors: players.slice(index, index + 2),
      parent: tournament,
      stage: ROUNDS[players.length],
      starts_at: start + index * HOUR,
    })
    openWithOffers(world, match)
  }
}

/** Starts games and matches when they are due, and plays them on. `passed` is the time since the last call. */
export function runCalendar(world: World, passed: number, random: Random) {
  const now = world.clock.now()
  for (const contest of [...sportsIn(world).contests.values()]) {
    const { contest_id, status, starts_at } = contest
    if (status === 'scheduled' && starts_at <= now) {
      updateGame(world, contest_id, { status: 'live' })
      if (isWithoutMatches(world, contest)) openRound(world, contest, contest.competitors)
    }
    if (contest.status !== 'live' || contest.contest_type === 'tournament') continue
    // A contest that has just started has only been played since its start.
    const playing = status === 'scheduled' ? now - starts_at : passed
    play(contest, playing / CONTEST_MS, random)
    if (contest.playedFraction < 1) {
      quoteContest(world, contest)
      continue
    }
    updateGame(world, contest_id, { status: 'final' })
    world.clock.schedule(now + PAYOUT_AFTER_MS, () => {
      updateGame(world, contest_id, { settle: true })
      publish(world, () => scheduleNext(world, contest, random))
    })
  }
}

function isWithoutMatches(world: World, contest: Contest): boolean {
  const { contest_type, stage } = contest
  const isPlayed = contest_type === 'tournament' && stage !== 'future'
  return isPlayed && matchesOf(world, contest).length === 0
}

/** Schedules what follows a finished contest: the next round of its tournament, or another game of the league. */
function scheduleNext(world: World, { parent, league }: Contest, random: Random) {
  if (parent) return nextRound(world, parent)
  const starts_at = world.clock.now() + DAY + Math.floor(random() * 3) * HOUR
  const busyTeams = contestsOf(world, league)
    .filter(game => Math.abs(game.starts_at - starts_at) < DAY / 2)
    .flatMap(({ competitors }) => competitors)
  const freeTeams = league.competitors.filter(team => !busyTeams.includes(team))
  const away = pick(random, freeTeams)
  const home = pick(
    random,
    freeTeams.filter(team => team !== away),
  )
  if (!away || !home) return
  const competitors = [away, home]
  openWithOffers(
    world,
    scheduleContest(world, { contest_type: 'team', league, competitors, starts_at }),
  )
}

function nextRound(world: World, tournament: Contest) {
  const matches = matchesOf(world, tournament)
  const losers = matches
    .filter(({ status }) => status === 'closed')
    .map(match => winnerFirst(match)[1])
  tournament.eliminated = losers.flatMap(loser => loser?.id ?? [])
  quoteContest(world, tournament)
  if (matches.some(({ status }) => status !== 'closed')) return
  const round = matches.at(-1)?.stage
  const results = matches.filter(({ stage }) => stage === round).map(winnerFirst)
  const winners = results.flatMap(([winner]) => winner ?? [])
  if (winners.length > 1) return openRound(world, tournament, winners)
  tournament.ranking = results.flat().map(({ id }) => id)
  updateGame(world, tournament.contest_id, { status: 'final', settle: true })
  const { title, league, competitors: field } = tournament
  openFutures(world, league, { title, starts_at: world.clock.now() + NEXT_EDITION_MS, field })
}

function winnerFirst(match: Contest): Competitor[] {
  const [away, home] = scoreOf(match)
  return away > home ? match.competitors : [...match.competitors].reverse()
}
