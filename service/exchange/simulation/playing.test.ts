import { type Contest, LEAGUES, scheduleContest, scoreOf, setStatus } from '@quorvex/service/sports'
import { createWorld, seededRandom } from '@quorvex/service/world'
import { play } from './playing'

const GAMES = 8

/**
 * The part of a game that each step plays: a small one as usual, or the whole
 * game, as when a test moves the clock.
 */
const TICKS = [1 / 1_000, 1]

/** The range of what one side scores in a game on average, by league. */
const AVERAGE_SCORES: [league_id: string, least: number, most: number][] = [
  ['11', 15, 32],
  ['12', 15, 32],
  ['13', 85, 120],
  ['14', 0.7, 2.2],
]

test.each(AVERAGE_SCORES)(
  'league %s has realistic scores, whatever the step size',
  (id, least, most) => {
    for (const tick of TICKS) {
      const games = Array.from({ length: GAMES }, (_, seed) => playedGame(id, tick, seed))
      const points = games.flatMap(scoreOf)
      const average = points.reduce((sum, score) => sum + score, 0) / points.length
      expect(average).toBeGreaterThan(least)
      expect(average).toBeLessThan(most)
    }
  },
)

test.each(TICKS)('a tennis match in steps of %s ends when a player has won two sets', tick => {
  for (let seed = 0; seed < GAMES; seed++) {
    const match = playedGame('15', tick, seed)
    expect(Math.max(...scoreOf(match))).toBe(2)
    expect(match.periods.length).toBeLessThanOrEqual(3)
  }
})

function playedGame(league_id: string, tick: number, seed: number): Contest {
  const league = LEAGUES.find(each => each.league_id === league_id)
  if (!league) throw new Error('There is no such league')
  const world = createWorld()
  const contest = scheduleContest(world, {
    contest_type: league.sport.name === 'tennis' ? 'match' : 'team',
    league,
    competitors: league.competitors.slice(0, 2),
    starts_at: 0,
  })
  setStatus(world, contest, 'live')
  const random = seededRandom(seed)
  while (contest.playedFraction < 1) play(contest, tick, random)
  return contest
}
