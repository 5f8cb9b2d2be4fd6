import { Refusal, type World } from '@quorvex/service/world'
import { LEAGUES } from './leagues'
import {
  type Competitor,
  type Contest,
  type ContestStatus,
  type ContestType,
  type League,
  type Score,
  sportsIn,
} from './state'

type NewContest = Pick<Contest, 'contest_type' | 'league' | 'competitors' | 'starts_at'> &
  Partial<Contest>

const REGIONS = ['Westmark', 'Northmoor', 'Eastlea', 'Southfen']
const NETWORKS = ['Channel One', 'Sports Eight', 'Gameday TV']
const WEATHER = ['Clear', 'Cloudy', 'Light rain', 'Windy']

export function scheduleContest(world: World, details: NewContest): Contest {
  const [away, home] = details.competitors
  const contest: Contest = {
    contest_id: world.newId(),
    title: details.contest_type === 'match' ? `${away?.name} vs ${home?.name}` : '',
    status: 'scheduled',
    periods: [],
    playedFraction: 0,
    stats: new Map(),
    ranking: [],
    eliminated: [],
    ...details,
  }
  if (contest.contest_type === 'team' && away && home) Object.assign(contest, gameDetails(contest))
  sportsIn(world).contests.set(contest.contest_id, contest)
  return contest
}

function gameDetails({ contest_id, league, competitors: [away, home] }: Contest): Partial<Contest> {
  const number = Number(contest_id)
  const city = home?.market_name ?? ''
  return {
    title: `${away?.name} @ ${home?.name}`,
    venue: { name: `${city} Park`, city, state: REGIONS[number % REGIONS.length] ?? '' },
    network: NETWORKS[number % NETWORKS.length],
    // Basketball is played indoors.
    weather:
      league.sport.name === 'basketball'
        ? undefined
        : { condition: WEATHER[number % WEATHER.length] ?? '', temp: 45 + (number % 35) },
  }
}

export function findContest(world: World, contest_id: string): Contest | undefined {
  return sportsIn(world).contests.get(contest_id)
}

export function contestById(world: World, contest_id: string): Contest {
  const contest = findContest(world, contest_id)
  if (!contest) throw new Refusal(404, 'There is no such game.')
  return contest
}

export function contestsOf(world: World, league?: League): Contest[] {
  const contests = [...sportsIn(world).contests.values()]
  return league ? contests.filter(contest => contest.league === league) : contests
}

export function ofType(world: World, type: ContestType): Contest[] {
  return contestsOf(world).filter(({ contest_type }) => contest_type === type)
}

/** Returns the matches of a tournament, the first to start first. */
export function matchesOf(world: World, tournament: Contest): Contest[] {
  return contestsOf(world, tournament.league)
    .filter(({ parent }) => parent === tournament)
    .sort((a, b) => a.starts_at - b.starts_at)
}

/** Returns all teams and players, including those that belong to a game but to no league. */
export function competitorsOf(world: World): Competitor[] {
  return [...new Set([...LEAGUES, ...contestsOf(world)].flatMap(each => each.competitors))]
}

/** Returns the goals or points of both sides, or the sets that each has won in a match. */
export function scoreOf({ contest_type, periods }: Contest): Score {
  const score: Score = [0, 0]
  for (const [away, home] of periods) {
    if (contest_type !== 'match') {
      score[0] += away
      score[1] += home
    } else if (isSetOver([away, home])) score[away > home ? 0 : 1]++
  }
  return score
}

export function isSetOver([away, home]: Score): boolean {
  const most = Math.max(away, home)
  return most === 7 || (most === 6 && Math.abs(away - home) > 1)
}

/** Sets the total score of a game. The difference is added to the latest period. */
export function setScore(contest: Contest, [away, home]: Score) {
  const [awayBefore, homeBefore] = scoreOf(contest)
  const [awayPeriod, homePeriod] = contest.periods.pop() ?? [0, 0]
  contest.periods.push([awayPeriod + away - awayBefore, homePeriod + home - homeBefore])
}

export function setStatus(world: World, contest: Contest, status: ContestStatus) {
  contest.status = status
  if (status === 'live' && contest.periods.length === 0) contest.periods.push([0, 0])
  if (status !== 'live') contest.time_detail = undefined
  for (const listener of [...sportsIn(world).listeners]) listener(contest)
}

/** Adds a listener. Returns a function that removes it. */
export function onStatusChange(world: World, listener: (contest: Contest) => void): () => void {
  const { listeners } = sportsIn(world)
  listeners.add(listener)
  return () => listeners.delete(listener)
}

/** Whether the contest is still to be played or in progress. */
export function isOpen({ status }: Contest): boolean {
  return status === 'scheduled' || status === 'live'
}
