/*
 * Builds the two opposite outcomes of one market line, with their keys and titles, and holds the
 * trading state that they share. Each outcome points back to its pair, so either one leads to the
 * other and to the same orders and trades. A new pair starts without any trading, and later
 * lookups find it only after `storePair`.
 */
import type { Contest } from '@quorvex/service/sports'
import type { Outcome, Pair, Side, Subject } from '../../state'
import type { MarketDefinition } from './definitions'

/** The subject of markets on a contest as a whole. */
export const NO_SUBJECT: Subject = { id: '', name: '' }

export class OutcomePair implements Pair {
  readonly outcomes: Pair['outcomes']
  readonly workingOrders: Pair['workingOrders'] = [[], []]
  entries: Pair['entries'] = []
  trades: Pair['trades'] = []
  volume = 0
  closingPrice?: Pair['closingPrice']
  lastOffers?: Pair['lastOffers']

  /**
   * `line` is the first outcome's line. In a spread the second outcome gets the negated one: 3.5
   * here gives 3.5 and -3.5, while a total of 47.5 is 47.5 on both sides.
   */
  constructor(
    readonly contest: Contest,
    readonly definition: MarketDefinition,
    readonly subject: Subject,
    readonly line: number,
  ) {
    // Parameter properties are already assigned here, so `createOutcome` can read them from
    // `this`, but it can't read `outcomes` yet.
    this.outcomes = [createOutcome(this, 0), createOutcome(this, 1)]
  }
}

function createOutcome(pair: Pair, index: Side): Outcome {
  const { contest, definition, subject } = pair
  const { side, id_source, parseable_title } = definition.side_options[index]
  const isSpread = definition.type === 'Spread'
  // Adding 0 turns the -0 of an even spread into 0.
  const line = isSpread && index === 1 ? 0 - pair.line : pair.line + 0
  // Compared by identity, so a copy of `NO_SUBJECT` would count as a real subject and leave the
  // outcome without a competitor's id.
  const competitor = subject === NO_SUBJECT ? contest.competitors[index] : subject
  const named = id_source === 'side' ? { id: side, name: '' } : (competitor ?? NO_SUBJECT)
  const names: Record<string, string> = {
    team: named.name,
    athlete: named.name,
    var_1: isSpread && line > 0 ? `+${line}` : String(line),
    stat: definition.stat?.replaceAll('_', ' ') ?? '',
    tournament: contest.title,
  }
  return {
    key: [
      contest.contest_type,
      contest.contest_id,
      definition.market_id,
      side,
      id_source,
      named.id,
      line,
    ].join(':'),
    title: parseable_title.replace(/\{(\w+)\}/g, (_placeholder, name) => names[name] ?? ''),
    side,
    side_type: id_source,
    side_id: named.id,
    line,
    pair,
    index,
  }
}
