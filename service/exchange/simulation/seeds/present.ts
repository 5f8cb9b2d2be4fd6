import {
  type Competitor,
  isOpen,
  LEAGUES,
  type League,
  ofType,
  scheduleContest,
  sportsIn,
} from '@quorvex/service/sports'
import type { Random, World } from '@quorvex/service/world'
import { updateGame } from '../../core/markets/games'
import { publish } from '../../core/publish'
import { openFutures, openTournament, openWithOffers, runCalendar } from '../calendar'
import { changeOpinion, tradeRandomly } from '../traders'
import { type Crowd, tradeAsCrowd } from './crowd'

const HOUR = 3_600_000
const DAY = 24 * HOUR

/** How long today's markets have been open when the service starts. That time is simulated in steps. */
const OPEN_FOR = 2 * DAY
const STEP = 2 * HOUR

const TRADES_A_STEP = 3
const CROWD_TRADES = 4

/** When a league's games start, in hours from now. */
const STARTS = [-30, -27, -1.5, -0.75, 1, 3, 5.5, 7, 22, 25, 28, 47, 50, 75]

/**
 * Indexes in `STARTS`. `POSTPONED` is the game that is postponed, and `UNOPENED` the one whose markets an
 * administrator still has to open.
 */
const POSTPONED = 6
const UNOPENED = 13

/** The hours at which college games start. They are all on the same day. */
const SLATE_HOURS = [12, 15.5, 19]

/** The most competitors that players can bet on to win a championship. */
const MAX_FIELD = 24

type PresentOptions = { present: number; crowd: Crowd; random: Random; onceOpen: () => void }

/** Opens the contests that can be traded today, and simulates two days of trading on them. */
export function seedPresent(world: World, { present, crowd, random, onceOpen }: PresentOptions) {
  const { clock } = world
  clock.advance(present - OPEN_FOR - clock.now())
  for (const league of LEAGUES) {
    if (league.sport.name === 'tennis') openTennis(world, league, present)
    else openLeague(world, league, present)
  }
  onceOpen()
  while (clock.now() < present) {
    const passed = Math.min(STEP, present - clock.now())
    const until = clock.now() + passed
    for (let index = 0; index < CROWD_TRADES; index++) {
      clock.advance(((until - clock.now()) * crowd.random()) / 2)
      tradeAsCrowd(world, crowd, ofType(world, 'team').filter(isOpen), 1)
    }
    clock.advance(until - clock.now())
    publish(world, () => {
      for (const contest of [...sportsIn(world).contests.values()].filter(isOpen)) {
        for (let trade = 0; trade < TRADES_A_STEP; trade++) {
          changeOpinion(world, contest, random)
          tradeRandomly(world, contest, random)
        }
      }
      runCalendar(world, passed, random)
    })
  }
}

function openTennis(world: World, league: League, present: number) {
  const half = league.competitors.length / 2
  const [first, second] = [league.competitors.slice(0, half), league.competitors.slice(half)]
  // The first matches start two hours apart. So there is always one that is live,
  // and one that hasn't started yet.
  const today = { title: 'Harbor Open', starts_at: present - 4.5 * HOUR, field: first }
  const later = { title: 'Summit Masters', starts_at: present + 9 * DAY, field: second }
  openTournament(world, league, today)
  openFutures(world, league, later)
}

function openLeague(world: World, league: League, present: number) {
  const { competitors, market_groups, league_name } = league
  // Leagues that only offer the main markets play all their games on one day.
  const isSlate = market_groups !== undefined
  const starts = isSlate
    ? slate(present, competitors.length / 2)
    : STARTS.map(hours => present + hours * HOUR)
  starts.forEach((starts_at, index) => {
    const game = scheduleContest(world, {
      contest_type: 'team',
      league,
      competitors: pairing(competitors, index),
      starts_at,
    })
    if (isSlate || index !== UNOPENED) openWithOffers(world, game)
    if (!isSlate && index === POSTPONED) updateGame(world, game.contest_id, { status: 'postponed' })
  })
  const field = [...competitors].sort((a, b) => (a.rank || 99) - (b.rank || 99)).slice(0, MAX_FIELD)
  const title = `${league_name} Championship`
  openFutures(world, league, { title, starts_at: present + 60 * DAY, field }, 'future')
}

/** Returns the two teams of a game. Each team plays once before any team plays again. */
function pairing(teams: Competitor[], index: number): Competitor[] {
  const first = (2 * index) % teams.length
  const round = Math.floor((2 * index) / teams.length)
  return [first, first + 1 + 2 * round].flatMap(each => teams[each % teams.length] ?? [])
}

function slate(present: number, games: number): number[] {
  const day = new Date(present + DAY)
  return Array.from({ length: games }, (_, index) => {
    const hours = SLATE_HOURS[index % SLATE_HOURS.length] ?? 12
    return new Date(day.getFullYear(), day.getMonth(), day.getDate()).getTime() + hours * HOUR
  })
}
