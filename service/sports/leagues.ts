/*
 * Builds a fixed set of leagues, teams and players once, when the module loads, and keeps it in
 * LEAGUES for other modules to read. Teams and players take their ids from one shared counter, and
 * teams take their names from a second one, so the order of the entries in LEAGUES decides who
 * gets which id and name. Both counters and the group lists must stay above LEAGUES, because its
 * initializer uses them at once.
 */
import { nickname, personName, placeName } from './names'
import type { Athlete, Competitor, League, Sport } from './state'

const FOOTBALL: Sport = {
  name: 'football',
  periods: 4,
  period_minutes: 15,
  period_name: 'Q',
  roster: ['QB', 'RB', 'WR', 'WR', 'TE'],
}
const BASKETBALL: Sport = {
  name: 'basketball',
  periods: 4,
  period_minutes: 12,
  period_name: 'Q',
  roster: ['G', 'G', 'F', 'F', 'C'],
}
const SOCCER: Sport = {
  name: 'soccer',
  periods: 2,
  period_minutes: 45,
  period_name: 'H',
  roster: ['FW', 'FW', 'MF', 'MF', 'DF'],
}
/**
 * A period is a set here, so it has no length in minutes. The roster is empty because the players
 * are themselves the competitors.
 */
const TENNIS: Sport = {
  name: 'tennis',
  periods: 3,
  period_minutes: 0,
  period_name: 'Set ',
  roster: [],
}

type Grouping = { division?: string; sub_division?: string; rank?: number }

/** Creates a team with a full roster. */
export function newTeam(
  sport: Sport,
  newId: () => string,
  name: string,
  details: Partial<Competitor> = {},
): Competitor {
  // Taken before the roster is filled, since each athlete stores it as team_id. With referenceId,
  // the first team gets 1001 and its five athletes 1002 to 1006.
  const id = newId()
  return {
    id,
    type: 'team',
    name,
    market_name: name,
    abbr: abbreviate(name),
    rank: 0,
    athletes: sport.roster.map(position => newAthlete(newId(), position, id)),
    ...details,
  }
}

/** Two letters of the first word and the first of the last: "ALH" for the Alderbridge Herons. */
function abbreviate(name: string): string {
  const words = name.split(/\s+/)
  // A name of one word gives its first three letters: "Dunmere" becomes "DUN".
  const last = words.length > 1 ? (words.at(-1) ?? '') : name.slice(2)
  return `${name.slice(0, 2)}${last.slice(0, 1)}`.toUpperCase()
}

function newAthlete(athlete_id: string, position: string, team_id: string): Athlete {
  // The id must be numeric, as it picks both the name and the jersey number, which stays within 1
  // to 98. Id 1002 gives 1002 % 98 + 1 = 23.
  const number = Number(athlete_id)
  return {
    athlete_id,
    name: personName(number),
    position,
    jersey_number: (number % 98) + 1,
    team_id,
  }
}

/** These ids are lower than those that the running service assigns, so they can't collide. */
let lastId = 1_000
const referenceId = () => String(++lastId)

/**
 * Runs on from league to league, so the 148 teams made here all get different place names:
 * placeName has 14 × 11 = 154 of them.
 */
let teamsNamed = 0

function teams(sport: Sport, count: number, groups: Grouping[] = [{}]): Competitor[] {
  // The groups are dealt out in turn, so 16 teams over the four pro groups make four teams in
  // each.
  return Array.from({ length: count }, (_, index) => {
    const named = teamsNamed++
    const market_name = placeName(named)
    return newTeam(sport, referenceId, `${market_name} ${nickname(named)}`, {
      market_name,
      ...groups[index % groups.length],
    })
  })
}

/** Every fourth team has a rank, so that most days have a ranked game. */
function withRanks(competitors: Competitor[]): Competitor[] {
  // Index 0 gets rank 1, index 4 rank 2, and so on up to 25 for 100 teams. The others keep rank 0.
  return competitors.map((team, index) => (index % 4 ? team : { ...team, rank: index / 4 + 1 }))
}

function tennisPlayers(count: number): Competitor[] {
  return Array.from({ length: count }, (_, index) => {
    const id = referenceId()
    const name = personName(Number(id))
    return {
      id,
      type: 'athlete',
      name,
      market_name: '',
      abbr: abbreviate(name),
      rank: index + 1,
      athletes: [],
    }
  })
}

function groups(division: string, ...conferences: string[]): Grouping[] {
  return conferences.map(sub_division => ({ division, sub_division }))
}

const PRO_GROUPS = [...groups('Eastern', 'Coast', 'Hills'), ...groups('Western', 'Plains', 'Lakes')]
const COLLEGE_GROUPS = [
  ...groups('First Division', 'Big River', 'Summit', 'Harbor'),
  ...groups('Second Division', 'Prairie', 'Timber'),
]

export const LEAGUES: League[] = [
  league('11', 'Pro Football', FOOTBALL, teams(FOOTBALL, 16, PRO_GROUPS)),
  {
    ...league('12', 'College Football', FOOTBALL, withRanks(teams(FOOTBALL, 100, COLLEGE_GROUPS))),
    logo: 'college-football',
    market_groups: ['main'],
  },
  league('13', 'Pro Basketball', BASKETBALL, teams(BASKETBALL, 16, PRO_GROUPS)),
  league('14', 'Club Soccer', SOCCER, teams(SOCCER, 16)),
  league('15', 'Tennis Tour', TENNIS, tennisPlayers(16)),
]

function league(
  league_id: string,
  league_name: string,
  sport: Sport,
  competitors: Competitor[],
): League {
  const priority = Number(league_id) - 10
  return {
    league_id,
    league_name,
    logo: sport.name,
    sport,
    status: 'active',
    priority,
    competitors,
  }
}

export function leagueById(league_id: string): League | undefined {
  return LEAGUES.find(league => league.league_id === league_id)
}
