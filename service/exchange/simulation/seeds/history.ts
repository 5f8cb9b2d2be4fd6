import { type Contest, contestsOf, LEAGUES, scheduleContest } from '@quorvex/service/sports'
import { pick, type Random, type World } from '@quorvex/service/world'
import { openMarkets, updateGame } from '../../core/markets/games'
import { publish } from '../../core/publish'
import { pairsOf } from '../../core/settlement'
import { accept, challenge } from '../../core/trading/challenges'
import type { Outcome } from '../../state'
import { isQuoted, quoteContest } from '../maker'
import { play } from '../playing'
import { type Crowd, tradeAsCrowd } from './crowd'
import { trade } from './trade'

const HOUR = 3_600_000

/** How many of the main player's positions settle in all of last month, and on each day of this month. */
const LAST_MONTH_POSITIONS = 250
const DAILY_POSITIONS = 3

const GAMES_A_DAY = 3

/** The other players only trade on the last days of the history, this many times a day. */
const CROWD_DAYS = 12
const CROWD_TRADES = 30

type HistoryOptions = {
  player_id: string
  rival: string
  crowd: Crowd
  until: number
  random: Random
}

/** Lets the main player trade on a few games every day, from the first day of last month on. */
export function seedHistory(world: World, past: HistoryOptions) {
  const start = new Date(world.clock.now())
  const noons: Date[] = []
  for (let day = 1; ; day++) {
    // At noon, the date is the same in nearly all time zones.
    const noon = new Date(start.getFullYear(), start.getMonth(), day, 12)
    if (noon.getTime() > past.until) break
    noons.push(noon)
  }
  const lastMonth = noons.filter(noon => noon.getMonth() === start.getMonth())
  noons.forEach((noon, day) => {
    const isLastMonth = day < lastMonth.length
    const positions = isLastMonth
      ? wholePartAt(LAST_MONTH_POSITIONS, day, lastMonth.length)
      : DAILY_POSITIONS
    tradeOneDay(world, past, noon.getTime(), positions)
  })
}

/** Splits a total into whole numbers that add up to it. Returns the one at `index`. */
function wholePartAt(total: number, index: number, count: number): number {
  return Math.floor(((index + 1) * total) / count) - Math.floor((index * total) / count)
}

function tradeOneDay(world: World, past: HistoryOptions, noon: number, positions: number) {
  const { random } = past
  world.clock.advance(noon - 4 * HOUR - world.clock.now())
  const games = Array.from({ length: GAMES_A_DAY }, () =>
    openGameAt(world, noon - 3 * HOUR, random),
  )
  const outcomes = shuffled(
    games.flatMap(game => pairsOf(world, game)).filter(isQuoted),
    random,
  ).flatMap(pair => pick(random, pair.outcomes) ?? [])
  for (const outcome of outcomes.slice(0, positions)) trade(world, past, outcome)
  // Use an outcome that the player trades anyway. A challenge on another one would add an entry to the
  // history, which has a fixed number of them.
  if (random() < 0.3) playChallenge(world, past, outcomes[0])
  if (past.until - noon < CROWD_DAYS * 24 * HOUR) tradeWithCrowd(world, past, games, outcomes[1])

  world.clock.advance(noon - world.clock.now())
  for (const game of games) {
    play(game, 1, random)
    updateGame(world, game.contest_id, { status: 'final', settle: true })
  }
}

/** Lets the other players trade on the day's games, and has one of them accept a challenge by the main player. */
function tradeWithCrowd(
  world: World,
  past: HistoryOptions,
  games: Contest[],
  outcome: Outcome | undefined,
) {
  const { crowd } = past
  tradeAsCrowd(world, crowd, games, CROWD_TRADES)
  const rival = pick(crowd.random, crowd.player_ids)
  if (rival) playChallenge(world, { ...past, random: crowd.random, rival }, outcome)
}

function openGameAt(world: World, starts_at: number, random: Random): Contest {
  const leagues = LEAGUES.filter(
    ({ sport, market_groups }) => !market_groups && sport.name !== 'tennis',
  )
  const league = pick(random, leagues) ?? LEAGUES[0]
  // A team can't play two games at once.
  const busyTeams = contestsOf(world, league)
    .filter(game => game.starts_at === starts_at)
    .flatMap(({ competitors }) => competitors)
  const freeTeams = league?.competitors.filter(team => !busyTeams.includes(team)) ?? []
  const [away, home] = shuffled(freeTeams, random)
  if (!league || !away || !home) throw new Error('There is no league to play in')
  const contest = scheduleContest(world, {
    contest_type: 'team',
    league,
    competitors: [away, home],
    starts_at,
  })
  openMarkets(world, contest)
  quoteContest(world, contest)
  return contest
}

function playChallenge(
  world: World,
  { player_id, rival, random }: HistoryOptions,
  outcome: Outcome | undefined,
) {
  if (!outcome) return
  const terms = { key: outcome.key, price: 40 + Math.floor(random() * 20), stake: 10_00 }
  publish(world, () => {
    const { order_id } = challenge(world, player_id, { ...terms, market_type: 'FOR_MONEY' }, rival)
    accept(world, rival, order_id)
  })
}

function shuffled<Item>(items: Item[], random: Random): Item[] {
  return items
    .map(item => ({ item, sortKey: random() }))
    .sort((a, b) => a.sortKey - b.sortKey)
    .map(({ item }) => item)
}
