/*
 * Builds the lists of contests and tournaments that players browse. Contests come from the sports
 * service, get filtered and ordered here, and mostly pass through `boardOf`, which adds their
 * markets and liquidity. Nothing is stored between calls, so paging rests entirely on the cursor
 * that the caller sends back.
 */
import {
  type Contest,
  contestsOf,
  findContest,
  isOpen,
  type League,
  matchesOf,
} from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { definitionById } from '../core/markets/definitions'
import { exchangeIn } from '../state'
import { type BoardContest, boardOf } from './board'

/**
 * `cursor` is the number of contests to skip, not the id of one.
 */
type Page = { cursor: number; limit: number }

/** Returns one page of a league's open contests, sorted by start time. */
export function leagueBoard(world: World, league: League, { cursor, limit }: Page) {
  const contests = contestsOf(world, league)
    .filter(contest => isOpen(contest) && exchangeIn(world).markets.has(contest.contest_id))
    .sort((a, b) => a.starts_at - b.starts_at)
  // With 25 contests and a limit of 10, cursor 10 gives 20 as the next cursor. Cursor 20 gives 30,
  // which is past the end, so `next_cursor` is undefined.
  const next = cursor + limit
  return {
    contests: contests.slice(cursor, next).map(contest => boardOf(world, contest)),
    next_cursor: next < contests.length ? String(next) : undefined,
  }
}

/** Returns a contest and, if it is a tournament, those of its matches that aren't over. */
export function contestBoard(world: World, contest_id: string): BoardContest[] {
  const contest = findContest(world, contest_id)
  if (!contest) return []
  // Only the matches are filtered, so the contest itself is returned even when it is no longer
  // open.
  return [contest, ...matchesOf(world, contest).filter(isOpen)].map(each => boardOf(world, each))
}

/** Returns the contests with the most money on offer, across all leagues. */
export function popularBoard(world: World, limit: number): BoardContest[] {
  // Liquidity is known only once a board is built, so every open contest needs its board before
  // the sort and the cut.
  return contestsOf(world)
    .filter(isOpen)
    .map(contest => boardOf(world, contest))
    .sort((a, b) => b.liquidity - a.liquidity)
    .slice(0, limit)
}

export function tournamentsOf(world: World, league_ids: string[]) {
  return contestsOf(world)
    .filter(({ contest_type }) => contest_type === 'tournament')
    .filter(({ league }) => league_ids.includes(league.league_id))
    .map(contest => tournamentRecord(world, contest))
}

function tournamentRecord(world: World, contest: Contest) {
  const { contest_id, title, status, league, stage } = contest
  const matches = matchesOf(world, contest)
  // This takes the first scheduled match in the order of `matchesOf`, without comparing start
  // times.
  const next = matches.find(match => match.status === 'scheduled')
  const { liquidity, markets } = boardOf(world, contest)
  return {
    contest_id,
    title,
    status: status === 'live' ? 'inprogress' : status,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    next_match_datetime: next && world.clock.iso(next.starts_at),
    tournament_type: stage,
    futures_market_count: markets.filter(
      ({ market_id }) => definitionById(market_id)?.event_type === 'tournament',
    ).length,
    match_count: matches.length,
    liquidity,
    hero: league.priority === 1,
  }
}
