import { type Contest, type ContestType, type Sport, scoreOf } from '@quorvex/service/sports'

type SideOption = {
  side: string
  label: string
  /** What the side's id identifies: a team, an athlete, or just the side itself ("over"). */
  id_source: 'team' | 'athlete' | 'side'
  parseable_title: string
}

/** A kind of market, such as "Spread". It is opened on every contest that it fits. */
export type MarketDefinition = {
  market_id: string
  description: string
  /** Whether the app names the market by `description`, instead of by its stat or type. */
  description_override: boolean
  type: 'Winner' | 'Spread' | 'Total' | 'Stat' | 'Yes/No'
  stat?: string
  stat_label?: string
  market_group: string
  level: 'contest' | 'team' | 'athlete'
  primary_market: boolean
  supported_positions?: string[]
  /** The side whose line the app shows for a spread. The other side's line is the negative of it. */
  trade_side?: string
  event_type?: 'tournament'
  side_options: [SideOption, SideOption]
  sports: Sport['name'][]
  contest_types: ContestType[]
  /**
   * Returns the value that decides the market when compared with the first side's line: a score, a count, or
   * 1 for yes and -1 for no. Returns undefined if there is none, for example because the athlete didn't play.
   */
  measure: (contest: Contest, subject: string) => number | undefined
}

type Details = Pick<MarketDefinition, 'market_id' | 'description' | 'measure'> &
  Partial<MarketDefinition>

const TEAM_SPORTS: Sport['name'][] = ['football', 'basketball', 'soccer']

function teamSides(title: string): [SideOption, SideOption] {
  const option = { id_source: 'team', parseable_title: title } as const
  return [
    { side: 'away', label: 'Away', ...option },
    { side: 'home', label: 'Home', ...option },
  ]
}

function overUnder(id_source: 'athlete' | 'side', over: string, under: string) {
  return [
    { side: 'over', label: 'Over', id_source, parseable_title: over },
    { side: 'under', label: 'Under', id_source, parseable_title: under },
  ] satisfies [SideOption, SideOption]
}

function yesNo(id_source: 'team' | 'side', yes: string, no: string) {
  return [
    { side: 'yes', label: 'Yes', id_source, parseable_title: yes },
    { side: 'no', label: 'No', id_source, parseable_title: no },
  ] satisfies [SideOption, SideOption]
}

function define(details: Details): MarketDefinition {
  return {
    description_override: false,
    type: 'Winner',
    market_group: 'main',
    level: 'contest',
    primary_market: false,
    side_options: teamSides('{team} to win'),
    sports: TEAM_SPORTS,
    contest_types: ['team'],
    ...details,
  }
}

/**
 * Defines a market on how much one team scores. Each team needs its own market, because the sides are only
 * "over" and "under" and don't tell the teams apart.
 */
function teamTotal(market_id: string, which: 'Away' | 'Home'): MarketDefinition {
  const description = `${which} team total`
  return define({
    market_id,
    description,
    description_override: true,
    type: 'Total',
    market_group: 'team_total',
    level: 'team',
    side_options: overUnder('side', `${which} team over {var_1}`, `${which} team under {var_1}`),
    measure: contest => scoreOf(contest)[which === 'Away' ? 0 : 1],
  })
}

function athleteStat(
  market_id: string,
  stat: string,
  sport: Sport['name'],
  supported_positions: string[],
  market_group = 'player_stat',
): MarketDefinition {
  const stat_label = `${stat.charAt(0).toUpperCase()}${stat.slice(1).replaceAll('_', ' ')}`
  return define({
    market_id,
    description: stat_label,
    type: 'Stat',
    stat,
    stat_label,
    market_group,
    level: 'athlete',
    supported_positions,
    side_options: overUnder(
      'athlete',
      '{athlete} over {var_1} {stat}',
      '{athlete} under {var_1} {stat}',
    ),
    sports: [sport],
    measure: (contest, athlete_id) => contest.stats.get(`${athlete_id}:${stat}`),
  })
}

function gameStat(market_id: string, stat: string, sport: Sport['name']): MarketDefinition {
  const stat_label = `Total ${stat}`
  return define({
    market_id,
    description: stat_label,
    type: 'Stat',
    stat,
    stat_label,
    market_group: 'team_stat',
    level: 'team',
    side_options: overUnder('side', 'Over {var_1} {stat}', 'Under {var_1} {stat}'),
    sports: [sport],
    measure: contest => contest.stats.get(stat),
  })
}

const yesOrNo = (came: boolean) => (came ? 1 : -1)

export const DEFINITIONS: MarketDefinition[] = [
  define({
    market_id: '101',
    description: 'Winner',
    primary_market: true,
    sports: [...TEAM_SPORTS, 'tennis'],
    contest_types: ['team', 'match'],
    measure: contest => margin(contest),
  }),
  define({
    market_id: '102',
    description: 'Spread',
    type: 'Spread',
    primary_market: true,
    trade_side: 'home',
    side_options: teamSides('{team} {var_1}'),
    measure: contest => margin(contest),
  }),
  define({
    market_id: '103',
    description: 'Total',
    type: 'Total',
    primary_market: true,
    side_options: overUnder('side', 'Over {var_1}', 'Under {var_1}'),
    measure: contest => {
      const [away, home] = scoreOf(contest)
      return away + home
    },
  }),
  teamTotal('104', 'Away'),
  teamTotal('105', 'Home'),
  athleteStat('111', 'passing_yards', 'football', ['QB']),
  athleteStat('112', 'rushing_yards', 'football', ['RB']),
  athleteStat('113', 'receiving_yards', 'football', ['WR', 'TE']),
  gameStat('114', 'turnovers', 'football'),
  athleteStat('121', 'points', 'basketball', ['G', 'F', 'C']),
  athleteStat('122', 'rebounds', 'basketball', ['F', 'C']),
  athleteStat('123', 'assists', 'basketball', ['G']),
  athleteStat('124', 'points_and_rebounds', 'basketball', ['F', 'C'], 'player_total'),
  athleteStat('131', 'shots', 'soccer', ['FW', 'MF']),
  gameStat('132', 'corners', 'soccer'),
  define({
    market_id: '141',
    description: 'Overtime',
    description_override: true,
    type: 'Yes/No',
    market_group: 'special',
    sports: ['football', 'basketball'],
    side_options: yesNo('side', 'Goes to overtime', 'No overtime'),
    measure: ({ periods, league }) => yesOrNo(periods.length > league.sport.periods),
  }),
  define({
    market_id: '142',
    description: 'Both teams score',
    description_override: true,
    type: 'Yes/No',
    market_group: 'special',
    sports: ['soccer'],
    side_options: yesNo('side', 'Both teams score', 'A team stays scoreless'),
    measure: contest => yesOrNo(Math.min(...scoreOf(contest)) > 0),
  }),
  define({
    market_id: '201',
    description: 'Winner',
    primary_market: true,
    event_type: 'tournament',
    sports: [...TEAM_SPORTS, 'tennis'],
    contest_types: ['tournament'],
    side_options: yesNo('team', '{team} to win {tournament}', '{team} not to win {tournament}'),
    measure: ({ ranking }, id) => (ranking.length > 0 ? yesOrNo(ranking[0] === id) : undefined),
  }),
  define({
    market_id: '202',
    description: 'To reach the final',
    description_override: true,
    type: 'Yes/No',
    event_type: 'tournament',
    sports: [...TEAM_SPORTS, 'tennis'],
    contest_types: ['tournament'],
    side_options: yesNo('team', '{team} to reach the final', '{team} not to reach the final'),
    measure: ({ ranking }, id) =>
      ranking.length > 1 ? yesOrNo(ranking.slice(0, 2).includes(id)) : undefined,
  }),
]

/** Returns how far the away side is ahead. */
function margin(contest: Contest): number {
  const [away, home] = scoreOf(contest)
  return away - home
}

export function definitionById(market_id: string): MarketDefinition | undefined {
  return DEFINITIONS.find(definition => definition.market_id === market_id)
}

/** Returns the markets that a contest opens with. */
export function defaultMarkets({ contest_type, league }: Contest): MarketDefinition[] {
  return DEFINITIONS.filter(
    ({ contest_types, sports, market_group }) =>
      contest_types.includes(contest_type) &&
      sports.includes(league.sport.name) &&
      (league.market_groups?.includes(market_group) ?? true),
  )
}

/** Whether the market is about a line, such as "over 45.5". */
export function hasLines({ type }: MarketDefinition): boolean {
  return type === 'Spread' || type === 'Total' || type === 'Stat'
}

/** Returns the fields that the app gets. */
export function definitionRecord(definition: MarketDefinition) {
  const { sports: _sports, contest_types: _types, measure: _measure, ...record } = definition
  return record
}
