import type { Contest } from '@quorvex/service/sports'
import type { Entry, Order, Side, Trade } from '../../state'
import type { MarketDefinition } from './definitions'

export type Outcome = {
  /** "team:100123:102:home:team:1007:-3.5", character for character as the app builds it. */
  key: string
  title: string
  /** "away", "over", "yes" and so on. */
  side: string
  side_type: string
  side_id: string
  line: number
  pair: Pair
  index: Side
}

/** Whom a market is about: an athlete or a competitor of a tournament. */
export type Subject = { id: string; name: string }

/** For markets on a contest as a whole. */
export const NOBODY: Subject = { id: '', name: '' }

/**
 * Two outcomes of which exactly one comes true. Whoever buys the one bets against a buyer of the
 * other, so both share one book.
 */
export class Pair {
  readonly outcomes: readonly [Outcome, Outcome]
  /** The working orders that would gain from each side, best price first, then oldest first. */
  readonly working: readonly [Order[], Order[]] = [[], []]
  entries: Entry[] = []
  trades: Trade[] = []
  /** Cents traded. */
  volume = 0
  /** The first side's last price before the contest started. */
  closing?: number
  /** What each side cost when the market closed. */
  lastOffers?: [number | undefined, number | undefined]

  /** `line` is told from the first side's view. */
  constructor(
    readonly contest: Contest,
    readonly definition: MarketDefinition,
    readonly subject: Subject,
    readonly line: number,
  ) {
    this.outcomes = [describe(this, 0), describe(this, 1)]
  }
}

function describe(pair: Pair, index: Side): Outcome {
  const { contest, definition, subject } = pair
  const { side, id_source, parseable_title } = definition.side_options[index]
  const isSpread = definition.type === 'Spread'
  // Adding 0 turns the -0 of an even spread into 0.
  const line = isSpread && index === 1 ? 0 - pair.line : pair.line + 0
  const competitor = subject === NOBODY ? contest.competitors[index] : subject
  const named = id_source === 'side' ? { id: side, name: '' } : (competitor ?? NOBODY)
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
