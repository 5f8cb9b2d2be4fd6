import { stateIn, type World } from '@quorvex/service/world'
export type ContestType = 'team' | 'match' | 'tournament'

/** A contest is "final" when the result stands, and "closed" when everybody has been paid. */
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
  /** The place that a team plays for. */
  market_name: string
  abbr: string
  /** Above 0 for a ranked team. */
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
  /** How long a period lasts on the clock; none where it is played to a score. */
  period_minutes: number
  period_name: string
  /** The positions that a team's market-worthy athletes play. */
  roster: string[]
}

export type League = {
  league_id: string
  league_name: string
  /** The name of its picture. */
  mark: string
  sport: Sport
  status: 'active' | 'inactive'
  priority: number
  competitors: Competitor[]
  /** The groups of markets that its contests open with; all when absent. */
  market_groups?: string[]
}

/** A game between two teams, one match of a tournament, or the tournament itself. */
export type Contest = {
  contest_id: string
  contest_type: ContestType
  league: League
  title: string
  starts_at: number
  /** When it was to begin, if it began earlier. */
  planned_at?: number
  status: ContestStatus
  /** Away first and home second, or the whole field of a tournament. */
  competitors: Competitor[]
  /** The tournament that a match belongs to. */
  parent?: Contest
  /** What a match or a tournament's card tells about it: "Semi-final", "future". */
  stage?: string
  /** One score a period; what lies beyond the regular periods is overtime. */
  periods: Score[]
  /** The part of the regular time that is over, from 0 to 1. */
  played: number
  /** The period and its clock while the contest runs. */
  time_detail?: string
  /** Counts besides the score, by athlete or team and by name: "1207:rushing_yards". */
  stats: Map<string, number>
  /** A tournament's best, first the winner, and those who can no longer win it. */
  ranking: string[]
  knocked_out: string[]
  venue?: Venue
  network?: string
  weather?: { condition: string; temp: number }
}

type SportsState = {
  contests: Map<string, Contest>
  /** They hear of each contest that begins, ends, is paid out or called off. */
  listeners: Set<(contest: Contest) => void>
}

export const sportsIn: (world: World) => SportsState = stateIn(() => ({
  contests: new Map(),
  listeners: new Set(),
}))
