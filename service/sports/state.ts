import { defineState, type World } from '@quorvex/service/world'
export type ContestType = 'team' | 'match' | 'tournament'

/**
 * A contest is "final" when it has ended, and "closed" when it has been paid out. Until then
 * its score can still be corrected.
 */
export type ContestStatus = 'scheduled' | 'live' | 'final' | 'closed' | 'postponed'

export type Athlete = {
  athlete_id: string
  name: string
  position: string
  jersey_number: number
  team_id: string
}

/** A team, or in tennis a single player. */
export type Competitor = {
  id: string
  type: 'team' | 'athlete'
  name: string
  /** The city or region of a team. */
  market_name: string
  abbr: string
  /** The position in the ranking, from 1. 0 if unranked. */
  rank: number
  division?: string
  sub_division?: string
  athletes: Athlete[]
}

export type Score = [away: number, home: number]

type Venue = { name: string; city: string; state: string }

export type Sport = {
  name: 'football' | 'basketball' | 'soccer' | 'tennis'
  periods: number
  /** 0 if periods have no time limit, as in tennis. */
  period_minutes: number
  period_name: string
  /** The position of each athlete in a team. */
  roster: string[]
}

export type League = {
  league_id: string
  league_name: string
  /** The name of the league's logo. */
  logo: string
  sport: Sport
  status: 'active' | 'inactive'
  priority: number
  competitors: Competitor[]
  /** The groups of markets that are opened for the league's contests. Default: all. */
  market_groups?: string[]
}

/** A game between two teams, one match of a tournament, or the tournament itself. */
export type Contest = {
  contest_id: string
  contest_type: ContestType
  league: League
  title: string
  starts_at: number
  /** The planned start, if the contest started earlier. */
  planned_at?: number
  status: ContestStatus
  /** Away first and home second, or the whole field of a tournament. */
  competitors: Competitor[]
  /** The tournament that a match belongs to. */
  parent?: Contest
  /** A match's round, such as "Semi-final". "future" for a tournament that is months away. */
  stage?: string
  /** The score of each period. Further periods than the sport usually has are overtime. */
  periods: Score[]
  /** The fraction of the regular time that has been played, from 0 to 1. */
  playedFraction: number
  /** The period and the time on its clock, while the contest is live. */
  time_detail?: string
  /** Statistics besides the score, keyed by the id of an athlete or team and a name: "1207:rushing_yards". */
  stats: Map<string, number>
  /** For tournaments: the ids of the best, with the winner first, and of those who have been eliminated. */
  ranking: string[]
  eliminated: string[]
  venue?: Venue
  network?: string
  weather?: { condition: string; temp: number }
}

type SportsState = {
  contests: Map<string, Contest>
  /** Called whenever the status of a contest changes. */
  listeners: Set<(contest: Contest) => void>
}

export const sportsIn: (world: World) => SportsState = defineState(() => ({
  contests: new Map(),
  listeners: new Set(),
}))
