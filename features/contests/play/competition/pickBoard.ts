/*
 * Turns the flat list of a contest's selections into games that hold markets, which hold sides.
 * buildPickBoard first groups in one pass, creating a game or market when its first selection
 * turns up, and only then sorts every level. Titles, start times, statuses and market definitions
 * come from the maps in Sources, which are looked up by ids turned into text, so 5 and '5' meet.
 * Missing entries in those maps lead to fallback labels and a game that counts as not started.
 */
import type {
  BoardContest,
  CompetitionContract,
  ContestType,
  Id,
  MarketDefinition,
} from '@quorvex/api'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'
import type { GameStatus } from '../../games'

/** One game of the contest, with the markets that entrants pick in. */
export type PickBoardContest = GameStatus & {
  /**
   * Type and id together, such as 'team:1', whereas contestId is the bare '1' that the maps in
   * Sources use.
   */
  key: string
  contestId: string
  contestType: ContestType
  label: string
  scheduledAt?: string
  markets: PickBoardMarket[]
}

export type PickBoardMarket = {
  /**
   * Extends the game's key, as in 'team:1:5', so the same market id in two games gives two keys.
   */
  key: string
  marketId: string
  label: string
  isSpread: boolean
  sides: PickBoardSide[]
}

export type PickBoardSide = {
  contract: CompetitionContract
  sideId: string
  /**
   * Set only for home and away sides that were found on the board. Read it through nameOf, which
   * has the fallbacks.
   */
  name?: string
  image?: string
}

const NOT_STARTED: GameStatus = { live: false, closed: false }

type Sources = {
  /** Keyed by the game's id. */
  boards: Map<string, BoardContest>
  /** Keyed by the game's id. */
  statuses?: Map<string, GameStatus>
  /** Keyed by the market's id. */
  definitions: Map<string, MarketDefinition>
}

/** Lists the games of a contest, in the order of their first selection. */
export function gamesOf(contracts: CompetitionContract[]) {
  // A repeated id keeps its first place in the Map, but takes the type of its last contract.
  const types = new Map(
    contracts.map(({ event_id, event_type }) => [String(event_id), event_type] as const),
  )
  return [...types].map(([id, type]) => ({ id, type }))
}

/** Groups the selections of a contest by game and market. */
export function buildPickBoard(contracts: CompetitionContract[], sources: Sources) {
  const games = new Map<string, PickBoardContest>()
  for (const contract of contracts) {
    const { event_id, event_type, market_id } = contract
    const board = sources.boards.get(String(event_id))
    const key = `${event_type}:${event_id}`
    // gameOf runs only for the first selection of a game, so that selection's subtitle is the one
    // that can become the label.
    const game = games.get(key) ?? gameOf(contract, key, board, sources.statuses)
    games.set(key, game)

    const marketKey = `${key}:${market_id}`
    let market = game.markets.find(each => each.key === marketKey)
    if (!market) {
      market = {
        key: marketKey,
        marketId: String(market_id),
        label: marketLabelOf(market_id, board, sources),
        isSpread: sources.definitions.get(String(market_id))?.type === 'Spread',
        sides: [],
      }
      game.markets.push(market)
    }
    market.sides.push(sideOf(contract, board))
  }

  const board = [...games.values()]
  for (const { markets } of board) {
    // Compares ids as numbers, because as text '10' would come before '5'.
    markets.sort((one, other) => Number(one.marketId) - Number(other.marketId))
    for (const { sides } of markets) {
      // The sort is stable, so sides with equal or missing sort orders stay in the order of the
      // contracts.
      sides.sort((one, other) => sortOrderOf(one) - sortOrderOf(other))
    }
  }
  return board.sort((one, other) => startTimeOf(one) - startTimeOf(other))
}

function gameOf(
  { event_id, event_type, subtitle }: CompetitionContract,
  key: string,
  board: BoardContest | undefined,
  statuses: Sources['statuses'],
): PickBoardContest {
  const contestId = String(event_id)
  return {
    ...(statuses?.get(contestId) ?? NOT_STARTED),
    key,
    contestId,
    contestType: event_type,
    label: board?.title || subtitle || `Contest ${contestId}`,
    scheduledAt: board?.scheduled_datetime,
    markets: [],
  }
}

function marketLabelOf(marketId: Id, board: BoardContest | undefined, { definitions }: Sources) {
  const id = String(marketId)
  const onBoard = board?.markets?.find(market => String(market.market_id) === id)
  return definitions.get(id)?.description || onBoard?.description || `Market ${id}`
}

/**
 * Uses the competitor's name only for the home and away sides. "Yes" and "no" are about the same
 * competitor, so they keep their own titles.
 */
function sideOf(contract: CompetitionContract, board: BoardContest | undefined): PickBoardSide {
  const { side, sideType, sideId } = parseOutcomeKey(contract.order_context_hash)
  const isCompetitor = side === 'home' || side === 'away'
  const face =
    sideType === 'team'
      ? board?.participants?.find(({ id }) => String(id) === sideId)
      : sideType === 'athlete'
        ? board?.athletes?.find(({ athlete_id }) => String(athlete_id) === sideId)
        : undefined
  // The image is kept for "yes" and "no" sides too. Only the name is held back.
  return { contract, sideId, name: isCompetitor ? face?.name : undefined, image: face?.image }
}

function sortOrderOf({ contract }: PickBoardSide): number {
  return contract.sort_order ?? 0
}

/** Games without a start time come last. */
function startTimeOf({ scheduledAt }: PickBoardContest): number {
  // MAX_VALUE rather than Infinity: two games without a time then differ by 0 and keep their
  // order, while Infinity minus Infinity is NaN.
  return scheduledAt ? new Date(scheduledAt).getTime() : Number.MAX_VALUE
}

export function nameOf({ name, contract }: PickBoardSide): string {
  return name ?? contract.title ?? contract.order_context_hash
}
