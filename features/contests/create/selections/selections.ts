import type {
  BoardContest,
  BoardMarket,
  Id,
  OrderContextHash,
  SportsEvent,
  TradedLine,
} from '@quorvex/api'
import {
  boardMarketOutcomes,
  type GetDefinition,
  opposingLine,
  orderedSides,
  quotedLines,
} from '@quorvex/exchange/games'
import { formatAmerican, parlayLegOdds } from '@quorvex/exchange/odds'
import { normalizeForSearch, type ScheduleGroup, scheduleGroup } from '@quorvex/exchange/schedule'
import { hasPassed } from '@quorvex/frame/dates'

/** One outcome that players of a contest may pick. */
export type ContestSelection = {
  order_context_hash: OrderContextHash
  title: string
  /** The title of the game, match or tournament. */
  subtitle: string
  /** American odds. Missing while the outcome has no price. */
  odds?: number
  priced: boolean
  contest_id: string
  contest_type: BoardContest['contest_type']
  contest_title: string
  market_id: string
  /** When the game starts, in UTC. */
  scheduled_datetime?: string
}

export type MarketKind = 'game' | 'fight' | 'future'

type GameGroup = {
  contest_id: string
  title: string
  kind: MarketKind
  selections: ContestSelection[]
}

/** One market that several games offer, to be added to all of them at once. */
export type BulkMarketOption = {
  marketId: string
  label: string
  games: number
  selections: ContestSelection[]
}

/** What decided the line at which a market is offered. */
type LineBasis = 'traded' | 'book' | 'none'

/** Trades at other prices are ignored: such long shots say little about where the line is. */
const RELEVANT_PRICES = { above: 0.15, below: 0.85 }

/** Up to this many outcomes keep the order of their sides. Longer lists are sorted by title. */
const MAX_UNSORTED = 4

export function kindOf({ contest_type }: Pick<BoardContest, 'contest_type'>): MarketKind {
  if (contest_type === 'match') return 'fight'
  return contest_type === 'tournament' ? 'future' : 'game'
}

/** How players use the selections. Wagers are also allowed on games in progress. */
export type PlayMode = 'pickem' | 'wager'

/** The states in which a game can be part of a contest. */
export const ALLOWED_GROUPS: Record<PlayMode, readonly ScheduleGroup[]> = {
  pickem: ['upcoming'],
  wager: ['upcoming', 'live'],
}

/**
 * Whether players can still pick from a game or match. Tournaments always count: the board
 * lists them until they have a winner.
 */
export function isPickable(
  contest: Pick<BoardContest, 'contest_id' | 'contest_type' | 'scheduled_datetime'>,
  mode: PlayMode,
  now: number,
  /**
   * The schedule's record of the game, if there is one. It knows whether the game
   * was postponed or started early.
   */
  event?: SportsEvent,
): boolean {
  const { contest_id, scheduled_datetime } = contest
  const game = { event_id: contest_id, scheduled_datetime, status: event?.status }
  return kindOf(contest) === 'future' || ALLOWED_GROUPS[mode].includes(scheduleGroup(game, now))
}

/** Leaves out markets on single athletes, which are never part of a contest. */
export function offerableMarkets({ markets = [] }: BoardContest): BoardMarket[] {
  return markets.filter(({ level, sides = [] }) => level !== 'athlete' && sides.length > 0)
}

/** A market with the outcomes that can be added to a contest. */
export type OfferedMarket = { market: BoardMarket; selections: ContestSelection[] }

/**
 * Lists a game's markets with their outcomes. Lines change during a game, so selected outcomes are listed
 * even if their line isn't offered any more: the organiser can still remove them.
 */
export function marketsWithSelections(
  contest: BoardContest,
  getDef: GetDefinition,
  traded?: TradedLine[],
  chosen = new Map<string, ContestSelection>(),
): OfferedMarket[] {
  return offerableMarkets(contest)
    .map(market => {
      const selections = marketSelections(contest, market, getDef, traded)
      const known = new Map(chosen)
      for (const { order_context_hash } of selections) known.delete(order_context_hash)
      const key = marketKey({ ...contest, ...market })
      return {
        market,
        selections: [...selections, ...[...known.values()].filter(each => marketKey(each) === key)],
      }
    })
    .filter(({ selections }) => selections.length > 0)
}

/**
 * Returns a market's outcomes at the line that players trade most. Without
 * trades, the board's own line is used.
 */
export function marketSelections(
  contest: BoardContest,
  market: BoardMarket,
  getDef: GetDefinition,
  traded: TradedLine[] = [],
): ContestSelection[] {
  const title = contest.title ?? ''
  const start = Date.parse(contest.scheduled_datetime ?? '')
  const line = traded.length > 0 ? lineOf(market, getDef, traded).line : undefined
  const outcomes = boardMarketOutcomes(contest, market, getDef, line)
    // An outcome such as "Over" says nothing without a line.
    .filter(outcome => !outcome.requiresLine || outcome.line !== undefined)
  const selections = outcomes.map(outcome => ({
    order_context_hash: outcome.orderContextHash,
    title: outcome.title,
    subtitle: title,
    odds: outcome.price > 0 ? parlayLegOdds(outcome.price) : undefined,
    priced: outcome.price !== 0,
    contest_id: String(contest.contest_id),
    contest_type: contest.contest_type,
    contest_title: title,
    market_id: String(market.market_id),
    scheduled_datetime: Number.isNaN(start) ? undefined : new Date(start).toISOString(),
  }))
  if (selections.length <= MAX_UNSORTED) return selections
  return selections.sort((one, other) => one.title.localeCompare(other.title))
}

/** Returns the line at which a market is offered, and what decided it. Markets without lines ignore it. */
export function lineOf(market: BoardMarket, getDef: GetDefinition, traded: TradedLine[] = []) {
  const isSpread = getDef(String(market.market_id))?.type === 'Spread'
  const ofMarket = traded.filter(({ market_id }) => String(market_id) === String(market.market_id))
  return consensusLine(market, ofMarket, (market.is_spread_market ?? false) || isSpread)
}

/**
 * Returns the line with the most trades or, without trades, the quoted line whose odds are closest to even.
 * The result is the line of the first side (away or over). `negate` means that the second side's line is
 * the same number with the opposite sign.
 */
export function consensusLine(
  market: BoardMarket,
  traded: TradedLine[],
  negate: boolean,
): { line?: number; basis: LineBasis } {
  const [first, second] = orderedSides(market)
  const lines = new Map<number, { volume: number; lastAt: number }>()
  for (const { side_id, variable, volume, last_at, last_price = 0 } of traded) {
    const isRelevant = last_price > RELEVANT_PRICES.above && last_price < RELEVANT_PRICES.below
    if (variable === undefined || !isRelevant) continue
    const isSecond = second !== undefined && String(side_id) === String(second.side_id)
    const line = isSecond ? opposingLine(variable, negate) : variable
    const known = lines.get(line) ?? { volume: 0, lastAt: 0 }
    lines.set(line, {
      volume: known.volume + (volume ?? 0),
      lastAt: Math.max(known.lastAt, Date.parse(last_at ?? '') || 0),
    })
  }
  const [most] = [...lines].sort(
    ([line, one], [otherLine, other]) =>
      other.volume - one.volume || other.lastAt - one.lastAt || line - otherLine,
  )
  if (most) return { line: most[0], basis: 'traded' }
  // Compare only the odds, not the amounts offered. The offers may soon be gone,
  // but the contest keeps its line.
  const [fairest] = quotedLines(first, second, negate)
    .filter(({ distanceFromEven }) => Number.isFinite(distanceFromEven))
    .sort((one, other) => one.distanceFromEven - other.distanceFromEven || one.line - other.line)
  return fairest ? { line: fairest.line, basis: 'book' } : { basis: 'none' }
}

export function matchesQuery(
  { title, parent, participants = [] }: BoardContest,
  query: string,
): boolean {
  const searchText = normalizeForSearch(query.trim())
  const names = [title, parent?.title, ...participants.map(({ name }) => name)]
  return names.some(name => normalizeForSearch(name).includes(searchText))
}

export function groupByGame(selections: ContestSelection[]): GameGroup[] {
  const groups = new Map<string, GameGroup>()
  for (const selection of selections) {
    const { contest_id, contest_title: title } = selection
    const group = groups.get(contest_id) ?? {
      contest_id,
      title,
      kind: kindOf(selection),
      selections: [],
    }
    group.selections.push(selection)
    groups.set(contest_id, group)
  }
  return [...groups.values()]
}

export function hasLivePrice({ priced, odds }: ContestSelection): boolean {
  return priced && Number.isFinite(odds) && odds !== 0
}

export function formatOdds(selection: ContestSelection): string {
  return hasLivePrice(selection) && selection.odds !== undefined
    ? formatAmerican(selection.odds)
    : '—'
}

/** Returns the maximum number of picks in one entry, which is one side of each market. */
export function pickCapacity(selections: ContestSelection[]): number {
  return new Set(selections.map(marketKey)).size
}

/**
 * Returns the latest time at which an entry can still make this many picks. After that, too many markets
 * have started. Returns undefined if there are too few markets, or if enough of them have no start time.
 */
export function latestEntryClose(
  selections: ContestSelection[],
  picks: number,
  now: number,
): number | undefined {
  const starts = new Map<string, number>()
  for (const selection of selections) {
    const start = Date.parse(upcomingStart(selection, now) ?? '')
    const known = starts.get(marketKey(selection)) ?? Number.POSITIVE_INFINITY
    starts.set(marketKey(selection), Number.isNaN(start) ? known : Math.min(known, start))
  }
  const inOrder = [...starts.values()].sort((one, other) => one - other)
  const close = inOrder[closingMarketNumber(starts.size, picks) - 1]
  return close === Number.POSITIVE_INFINITY ? undefined : close
}

/**
 * Returns when a selection's game starts, or undefined if it already has. Selections in progress, such as a
 * tournament's winner, don't limit when entries close.
 */
export function upcomingStart({ scheduled_datetime }: ContestSelection, now: number) {
  return hasPassed(scheduled_datetime, now) ? undefined : scheduled_datetime
}

/**
 * Returns which market's start closes the entries, counted from 1 in the order of their start times. With 5
 * markets and 3 picks, it is the third: once that has started, only two are left.
 */
export function closingMarketNumber(markets: number, picks: number): number {
  return markets - picks + 1
}

function marketKey({ contest_id, market_id }: { contest_id: Id; market_id: Id }): string {
  return `${contest_id}:${market_id}`
}

/** Lists the markets that these games offer, the most common first. */
export function bulkMarketOptions(
  contests: BoardContest[],
  getDef: GetDefinition,
  tradedByGame: Map<string, TradedLine[]>,
): BulkMarketOption[] {
  const options = new Map<string, BulkMarketOption>()
  for (const contest of contests) {
    const traded = tradedByGame.get(String(contest.contest_id))
    for (const { market, selections } of marketsWithSelections(contest, getDef, traded)) {
      const marketId = String(market.market_id)
      const known = options.get(marketId)
      options.set(marketId, {
        marketId,
        label: known?.label ?? (market.description || `Market ${marketId}`),
        games: (known?.games ?? 0) + 1,
        selections: [...(known?.selections ?? []), ...selections],
      })
    }
  }
  return [...options.values()].sort(
    (one, other) => other.games - one.games || one.label.localeCompare(other.label),
  )
}
