/*
 * Turns leagues, competitors and contests into the plain objects that the endpoints send. The
 * functions only read the world, and they work out scores, season results and period states anew
 * on each call, so a record shows the moment at which it was made. Competitors are read by
 * position throughout: the away side is first and the home side second.
 */
import { crestUrl, leagueLogoUrl, portraitUrl, teamColors } from '@quorvex/service/images'
import type { World } from '@quorvex/service/world'
import { scoreOf } from './contests'
import { type Athlete, type Competitor, type Contest, type League, sportsIn } from './state'

/**
 * Passed straight to map by the lookup routes, which also hands over the index, so a second
 * parameter here would receive that number. The same goes for athleteRecord.
 */
export function leagueRecord({ league_id, league_name, status, priority, sport, logo }: League) {
  const league_image = leagueLogoUrl(logo)
  return { league_id, league_name, league_image, status, priority, sport: sport.name }
}

/** Returns the URL of a team's crest, or of a tennis player's portrait. */
export function imageOf({ id, type, name }: Competitor): string {
  return type === 'team' ? crestUrl(id, name) : portraitUrl(id)
}

export function athleteRecord(athlete: Athlete) {
  return { ...athlete, image: portraitUrl(athlete.athlete_id, athlete.team_id) }
}

/**
 * Leaves out the team's id, which the lookup routes add as team_id where it is wanted. The
 * abbreviation and the market name each appear under two keys.
 */
export function teamRecord(team: Competitor) {
  const { id, name, market_name, abbr, rank, division, sub_division } = team
  return {
    name,
    market_name,
    abbr,
    abbreviation: abbr,
    city: market_name,
    image: { url: imageOf(team) },
    primary_color: teamColors(id).primary,
    rank,
    division,
    sub_division,
  }
}

/**
 * Either side may be missing, and its fields are then undefined. Each call goes through all
 * contests twice, once for each side's season, so it pays to filter contests before making records
 * of them.
 */
export function eventRecord(world: World, contest: Contest) {
  const { competitors, venue, network, weather } = contest
  const [away, home] = competitors
  const [away_team_score, home_team_score] = scoreOf(contest)
  return {
    event_id: contest.contest_id,
    status: contest.status,
    time_detail: contest.time_detail,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    title: contest.title,
    event_title: contest.title,
    event_sub_title: contest.stage,
    away: away && teamRecord(away),
    home: home && teamRecord(home),
    away_sub_title: seasonOf(world, away),
    home_sub_title: seasonOf(world, home),
    away_team_score,
    home_team_score,
    event_scoring: scoring(contest),
    info: { venue, broadcast: network && { network }, weather },
  }
}

/** Returns a team's wins and losses this season, such as "5–3", or "5–3–1" if it also has draws. */
function seasonOf(world: World, team: Competitor | undefined): string | undefined {
  const season = { won: 0, lost: 0, drawn: 0 }
  for (const game of sportsIn(world).contests.values()) {
    if (game.contest_type !== 'team' || game.status !== 'closed') continue
    // Finds the team by identity, not by id, so a copy of a competitor would have no results. 0
    // means that it played away, 1 at home, and -1 that it did not play.
    const place = team ? game.competitors.indexOf(team) : -1
    if (place < 0) continue
    const [away, home] = scoreOf(game)
    // The team won if "away scored more" and "it was the away side" are both true or both false.
    // At 3–1, the home team has true against false, which is a loss.
    if (away === home) season.drawn++
    else if (away > home === (place === 0)) season.won++
    else season.lost++
  }
  const { won, lost, drawn } = season
  if (won + lost + drawn === 0) return undefined
  return drawn > 0 ? `${won}–${lost}–${drawn}` : `${won}–${lost}`
}

/** Returns one entry for each regular period, and for each overtime that was played. */
function scoring({ league, periods, status }: Contest) {
  // Football has four periods, so a fifth one played gives five entries. A live game in its second
  // period gives complete, active, not_started, not_started.
  const count = Math.max(league.sport.periods, periods.length)
  return Array.from({ length: count }, (_, index) => {
    const period = periods[index]
    const isLatest = index === periods.length - 1
    return {
      period: index + 1,
      away_period_score: period?.[0] ?? 0,
      home_period_score: period?.[1] ?? 0,
      status: !period ? 'not_started' : isLatest && status === 'live' ? 'active' : 'complete',
    }
  })
}

export function tournamentRecord(world: World, contest: Contest) {
  return {
    tournament_id: contest.contest_id,
    league_id: contest.league.league_id,
    tournament_name: contest.title,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    status: contest.status,
  }
}

/**
 * A match without a parent has an undefined tournament_id.
 */
export function matchRecord(world: World, contest: Contest) {
  return {
    match_id: contest.contest_id,
    tournament_id: contest.parent?.contest_id,
    match_title: contest.title,
    scheduled_datetime: world.clock.iso(contest.starts_at),
    status: contest.status,
  }
}

/** Returns the fields that all types of contests have. */
export function contestRecord(world: World, contest: Contest) {
  const { contest_id, contest_type, title, status, league, starts_at } = contest
  return {
    contest_id,
    contest_type,
    title,
    status,
    league_id: league.league_id,
    scheduled_datetime: world.clock.iso(starts_at),
  }
}
