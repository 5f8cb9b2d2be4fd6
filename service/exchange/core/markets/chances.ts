import type { Competitor, Contest, Sport } from '@quorvex/service/sports'
import { shareOf, type World } from '@quorvex/service/world'
import type { Pair, Subject } from '../../state'
import { exchangeIn } from '../../state'
import { type MarketDefinition, takesLine } from './definitions'

/** What a count comes to over a whole contest: about `mean`, and within `spread` two times in three. */
type Expected = { mean: number; spread: number }

/** How far the away side ends ahead, and how much is scored in all. */
const SCORES: Record<Sport['name'], { margin: number; total: Expected }> = {
  football: { margin: 13, total: { mean: 46, spread: 10 } },
  basketball: { margin: 12, total: { mean: 222, spread: 17 } },
  soccer: { margin: 1.7, total: { mean: 2.7, spread: 1.6 } },
  tennis: { margin: 1.5, total: { mean: 3, spread: 1 } },
}

const STATS: Record<string, Expected> = {
  passing_yards: { mean: 245, spread: 55 },
  rushing_yards: { mean: 72, spread: 25 },
  receiving_yards: { mean: 58, spread: 22 },
  turnovers: { mean: 2.6, spread: 1.4 },
  points: { mean: 19, spread: 6 },
  rebounds: { mean: 7, spread: 2.6 },
  assists: { mean: 6, spread: 2.2 },
  points_and_rebounds: { mean: 25, spread: 7 },
  shots: { mean: 2.4, spread: 1.3 },
  corners: { mean: 9.6, spread: 2.8 },
}

/** How often a yes comes true. */
const YES: Record<string, number> = { Overtime: 0.07, 'Both teams score': 0.54 }

/** Markets that move together: a winner market is a spread without a line. */
export function themeOf({ contest, definition, subject }: Pair): string {
  const about = isOnMargin(definition) ? 'margin' : `${definition.market_id}:${subject.id}`
  return `${contest.contest_id}:${about}`
}

function isOnMargin({ side_options: [first] }: MarketDefinition): boolean {
  return first.side === 'away'
}

/** The chance that the pair's first side comes true, as far as the traders can tell. */
export function chanceOf(world: World, pair: Pair): number {
  const { contest, definition, subject, line } = pair
  const opinion = exchangeIn(world).opinions.get(themeOf(pair)) ?? 0
  if (definition.event_type === 'tournament') {
    const chance = titleChance(contest, subject)
    const wanted = definition.type === 'Winner' ? chance : 1 - (1 - chance) ** 2
    return logistic(Math.log(wanted / (1 - wanted)) + opinion)
  }
  if (definition.type === 'Yes/No') {
    const came = definition.measure(contest, subject.id) === 1
    const chance = (YES[definition.description] ?? 0.5) * (1 - contest.played)
    return came ? 0.97 : logistic(Math.log(chance / (1 - chance)) + opinion)
  }
  const { mean, spread } = expectedEnd(contest, definition, subject)
  const ahead = takesLine(definition) && definition.type !== 'Spread' ? mean - line : mean + line
  return logistic(1.7 * (ahead / spread + opinion))
}

/** What stands on the scoreboard now, and what is still to be expected. */
function expectedEnd(contest: Contest, definition: MarketDefinition, subject: Subject): Expected {
  const { mean, spread } = expectedAtStart(contest, definition, subject)
  const left = Math.max(0.01, 1 - contest.played)
  const now = contest.played > 0 ? (definition.measure(contest, subject.id) ?? 0) : 0
  return { mean: now + mean * left, spread: spread * Math.sqrt(left) }
}

export function expectedAtStart(
  { contest_id, league, competitors }: Contest,
  definition: MarketDefinition,
  subject: Subject,
): Expected {
  const { stat, market_group } = definition
  const { margin, total } = SCORES[league.sport.name]
  // No two are alike, but each stays the same.
  const own = 0.8 + 0.4 * shareOf(`${contest_id}${subject.id}`)
  if (stat) {
    const { mean, spread } = STATS[stat] ?? total
    return { mean: mean * own, spread }
  }
  if (market_group === 'team_total') {
    return { mean: (total.mean * own) / 2, spread: total.spread * 0.7 }
  }
  if (!isOnMargin(definition)) return { mean: total.mean * own, spread: total.spread }
  const [away, home] = competitors
  return { mean: (strengthOf(away) - strengthOf(home)) * margin, spread: margin }
}

/** From 0 to 1: how good a team or player is. */
export function strengthOf(competitor: Competitor | undefined): number {
  if (!competitor) return 0.5
  return competitor.rank > 0 ? 1 - competitor.rank / 40 : shareOf(competitor.id)
}

/** Few win most tournaments. */
function titleChance({ competitors, knocked_out }: Contest, subject: Subject): number {
  const weight = (competitor: Competitor) =>
    knocked_out.includes(competitor.id) ? 0 : Math.exp(4 * strengthOf(competitor))
  const all = competitors.reduce((sum, competitor) => sum + weight(competitor), 0)
  const one = competitors.find(({ id }) => id === subject.id)
  const chance = one && all > 0 ? weight(one) / all : 0
  return Math.min(0.99, Math.max(0.001, chance))
}

/** The line at which both sides are about even: half a point off, so that a bet is won or lost. */
export function evenLine(contest: Contest, definition: MarketDefinition, subject: Subject): number {
  if (!takesLine(definition)) return 0
  const { mean } = expectedEnd(contest, definition, subject)
  return isOnMargin(definition) ? Math.floor(-mean) + 0.5 : Math.max(0, Math.floor(mean)) + 0.5
}

function logistic(x: number): number {
  return 1 / (1 + Math.exp(-x))
}
