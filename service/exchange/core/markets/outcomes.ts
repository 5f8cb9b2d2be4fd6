import { type Contest, findContest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { exchangeIn, type Outcome, type Pair, type Side, type Subject } from '../../state'
import { definitionById, hasLines, type MarketDefinition } from './definitions'
import { NO_SUBJECT, OutcomePair } from './pair'

/** No score or count gets this high. */
const MAX_LINE = 1_000

export function oppositeSide(side: Side): Side {
  return side === 0 ? 1 : 0
}

export function opposite({ pair, index }: Outcome): Outcome {
  return pair.outcomes[oppositeSide(index)]
}

/** Returns the outcome's title with its game, because "Over 45.5" alone could be about any game. */
export function fullTitle({ title, pair }: Outcome): string {
  return title.includes(pair.contest.title) ? title : `${title} · ${pair.contest.title}`
}

/**
 * Returns the outcome with exactly this key. Boards, order books and holdings are looked up by key, so
 * other spellings of it aren't accepted.
 */
export function findOutcome(world: World, key: string): Outcome | undefined {
  const outcome = resolveOutcome(world, key)
  return outcome?.key === key ? outcome : undefined
}

/**
 * Like `findOutcome`, but also accepts a key with the id of the opposing team. The app builds the key of
 * the opposite outcome from the key that it knows, and doesn't replace the team's id.
 */
export function resolveOutcome(world: World, key: string): Outcome | undefined {
  const stored = exchangeIn(world).pairs.get(key)
  if (stored) return stored.outcomes.find(outcome => outcome.key === key)

  const [, contest_id = '', market_id = '', side, , side_id, lineText = ''] = key.split(':')
  const contest = findContest(world, contest_id)
  const definition = definitionById(market_id)
  if (!contest || !definition || !isOffered(world, contest, definition)) return undefined

  const index = definition.side_options.findIndex(option => option.side === side)
  const subject = subjectsOf(contest, definition).find(
    ({ id }) => id === side_id || id === NO_SUBJECT.id,
  )
  const line = Number(lineText)
  if ((index !== 0 && index !== 1) || !subject || !isValidLine(definition, line)) return undefined

  const firstLine = index === 1 && definition.type === 'Spread' ? 0 - line : line
  const pair = new OutcomePair(contest, definition, subject, firstLine)
  return (exchangeIn(world).pairs.get(pair.outcomes[0].key) ?? pair).outcomes[index]
}

/** Stores a pair once it is traded. Until then, `resolveOutcome` creates a temporary one for each lookup. */
export function storePair(world: World, pair: Pair) {
  const { markets, pairs } = exchangeIn(world)
  const [first, second] = pair.outcomes
  if (pairs.has(first.key)) return
  pairs.set(first.key, pair)
  pairs.set(second.key, pair)
  markets.get(pair.contest.contest_id)?.get(pair.definition.market_id)?.push(pair)
}

function isOffered(world: World, contest: Contest, definition: MarketDefinition): boolean {
  return exchangeIn(world).markets.get(contest.contest_id)?.has(definition.market_id) ?? false
}

/**
 * Returns the athletes or competitors that the market has separate outcomes for. A market on the contest as a
 * whole has only the subject `NO_SUBJECT`.
 */
export function subjectsOf(contest: Contest, definition: MarketDefinition): Subject[] {
  const { level, supported_positions = [], event_type } = definition
  if (level === 'athlete') {
    return contest.competitors
      .flatMap(({ athletes }) => athletes)
      .filter(({ position }) => supported_positions.includes(position))
      .map(({ athlete_id, name }) => ({ id: athlete_id, name }))
  }
  return event_type === 'tournament' ? contest.competitors : [NO_SUBJECT]
}

/** Whether the market can have this line: a multiple of 0.5, and negative only for a spread. */
function isValidLine(definition: MarketDefinition, line: number): boolean {
  if (!hasLines(definition)) return line === 0
  if (definition.type !== 'Spread' && line < 0) return false
  return Number.isInteger(line * 2) && Math.abs(line) <= MAX_LINE
}
