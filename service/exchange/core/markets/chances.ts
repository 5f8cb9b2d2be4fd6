import type { Competitor, Contest, Sport } from '@quorvex/service/sports'
import { hashToFraction, type World } from '@quorvex/service/world'
import type { Pair, Subject } from '../../state'
import { exchangeIn } from '../../state'
import { hasLines, type MarketDefinition } from './definitions'

/** The expected value of a score or count at the end of a contest, and its standard deviation. */
type Expected = { mean: number; deviation: number }

/** For each sport, the usual difference between the two scores, and the expected sum of both. */
const SCORES: Record<Sport['name'], { margin: number; total: Expected }> = {
  football: { margin: 13, total: { mean: 46, deviation: 10 } },
  basketball: { margin: 12, total: { mean: 222, deviation: 17 } },
  soccer: { margin: 1.7, total: { mean: 2.7, deviation: 1.6 } },
  tennis: { margin: 1.5, total: { mean: 3, deviation: 1 } },
}

const STATS: Record<string, Expected> = {
  passing_yards: { mean: 245, deviation: 55 },
  rushing_yards: { mean: 72, deviation: 25 },
  receiving_yards: { mean: 58, deviation: 22 },
  turnovers: { mean: 2.6, deviation: 1.4 },
  points: { mean: 19, deviation: 6 },
  rebounds: { mean: 7, deviation: 2.6 },
  assists: { mean: 6, deviation: 2.2 },
  points_and_rebounds: { mean: 25, deviation: 7 },
  shots: { mean: 2.4, deviation: 1.3 },
  corners: { mean: 9.6, deviation: 2.8 },
}

/** The chance of a "yes" before the contest starts, by market. */
const YES_CHANCES: Record<string, number> = { Overtime: 0.07, 'Both teams score': 0.54 }

/**
 * Returns a key that is the same for markets whose prices move together: all lines of a market, and a
 * game's winner and spread markets, which both depend on the final margin.
 */
export function priceGroupOf({ contest, definition, subject }: Pair): string {
  const about = dependsOnMargin(definition) ? 'margin' : `${definition.market_id}:${subject.id}`
  return `${contest.contest_id}:${about}`
}

function dependsOnMargin({ side_options: [first] }: MarketDefinition): boolean {
  return first.side === 'away'
}

/** Returns the chance that the pair's first outcome comes true, as the house traders estimate it. */
export function chanceOf(world: World, pair: Pair): number {
  const { contest, definition, subject, line } = pair
  const opinion = exchangeIn(world).opinions.get(priceGroupOf(pair)) ?? 0
  if (definition.event_type === 'tournament') {
    const chance = titleChance(contest, subject)
    const wanted = definition.type === 'Winner' ? chance : 1 - (1 - chance) ** 2
    return logistic(Math.log(wanted / (1 - wanted)) + opinion)
  }
  if (definition.type === 'Yes/No') {
    const came = definition.measure(contest, subject.id) === 1
    const chance = (YES_CHANCES[definition.description] ?? 0.5) * (1 - contest.playedFraction)
    return came ? 0.97 : logistic(Math.log(chance / (1 - chance)) + opinion)
  }
  const { mean, deviation } = expectedEnd(contest, definition, subject)
  const ahead = hasLines(definition) && definition.type !== 'Spread' ? mean - line : mean + line
  return logistic(1.7 * (ahead / deviation + opinion))
}

/** Returns the final value to expect, given the current score or count and the time left. */
function expectedEnd(contest: Contest, definition: MarketDefinition, subject: Subject): Expected {
  const { mean, deviation } = expectedAtStart(contest, definition, subject)
  const left = Math.max(0.01, 1 - contest.playedFraction)
  const now = contest.playedFraction > 0 ? (definition.measure(contest, subject.id) ?? 0) : 0
  return { mean: now + mean * left, deviation: deviation * Math.sqrt(left) }
}

export function expectedAtStart(
  { contest_id, league, competitors }: Contest,
  definition: MarketDefinition,
  subject: Subject,
): Expected {
  const { stat, market_group } = definition
  const { margin, total } = SCORES[league.sport.name]
  // A factor from 0.8 to 1.2. It differs between contests and between athletes, but never changes.
  const factor = 0.8 + 0.4 * hashToFraction(`${contest_id}${subject.id}`)
  if (stat) {
    const { mean, deviation } = STATS[stat] ?? total
    return { mean: mean * factor, deviation }
  }
  if (market_group === 'team_total') {
    return { mean: (total.mean * factor) / 2, deviation: total.deviation * 0.7 }
  }
  if (!dependsOnMargin(definition)) return { mean: total.mean * factor, deviation: total.deviation }
  const [away, home] = competitors
  return { mean: (strengthOf(away) - strengthOf(home)) * margin, deviation: margin }
}

/** Returns how good a team or player is, from 0 to 1. */
export function strengthOf(competitor: Competitor | undefined): number {
  if (!competitor) return 0.5
  return competitor.rank > 0 ? 1 - competitor.rank / 40 : hashToFraction(competitor.id)
}

/** Returns the chance that a competitor wins the tournament. The few strongest share most of it. */
function titleChance({ competitors, eliminated }: Contest, subject: Subject): number {
  const weight = (competitor: Competitor) =>
    eliminated.includes(competitor.id) ? 0 : Math.exp(4 * strengthOf(competitor))
  const all = competitors.reduce((sum, competitor) => sum + weight(competitor), 0)
  const one = competitors.find(({ id }) => id === subject.id)
  const chance = one && all > 0 ? weight(one) / all : 0
  return Math.min(0.99, Math.max(0.001, chance))
}

/**
 * Returns the line at which both outcomes are about equally likely. It always ends in .5, so that there
 * can't be a draw. Markets without lines get 0.
 */
export function evenLine(contest: Contest, definition: MarketDefinition, subject: Subject): number {
  if (!hasLines(definition)) return 0
  const { mean } = expectedEnd(contest, definition, subject)
  return dependsOnMargin(definition) ? Math.floor(-mean) + 0.5 : Math.max(0, Math.floor(mean)) + 0.5
}

function logistic(x: number): number {
  return 1 / (1 + Math.exp(-x))
}
