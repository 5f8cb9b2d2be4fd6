import type { CompetitionParlay, CompetitionPick, OrderContextHash } from '@quorvex/api'
import type { PickBoardContest, PickBoardMarket, PickBoardSide } from './pickBoard'

/** The player's picks or wagers on one outcome, without the legs of parlays. */
export type PickTally = {
  firstPick: CompetitionPick
  count: number
  stake: number
  potential: number
}

export function tallyPicks(picks: CompetitionPick[] = []): Map<OrderContextHash, PickTally> {
  const tallies = new Map<OrderContextHash, PickTally>()
  for (const pick of picks) {
    if (pick.competition_parlay_id) continue
    const before = tallies.get(pick.order_context_hash)
    tallies.set(pick.order_context_hash, {
      firstPick: before?.firstPick ?? pick,
      count: (before?.count ?? 0) + 1,
      stake: (before?.stake ?? 0) + (pick.stake ?? 0),
      potential: (before?.potential ?? 0) + (pick.potential_winnings ?? 0),
    })
  }
  return tallies
}

/** Counts several wagers on one outcome as one entry. */
export function countEntries(picks: CompetitionPick[], parlays: CompetitionParlay[]): number {
  return tallyPicks(picks).size + parlays.length
}

/** The player's picks so far, and what limits the next one. */
export type PickState = {
  canPlay: boolean
  isWager: boolean
  tallies: Map<OrderContextHash, PickTally>
  /** Whether a pick is being removed. Wagers can't be removed. */
  isRemoving?: boolean
  /** The maximum number of entries. 0 means no limit. */
  limit: number
  entriesMade: number
  /** The amount left to stake in a wager contest. */
  balance: number
  /** The legs of the parlay that is being built. */
  legs?: OrderContextHash[]
}

const RESULTS: Record<string, { label: string; tone: 'positive' | 'negative' } | undefined> = {
  win: { label: 'Won', tone: 'positive' },
  lose: { label: 'Lost', tone: 'negative' },
}

const PUSH = { label: 'Push', tone: 'neutral' } as const

/** Returns the badge for a graded pick. */
export function resultBadge(result: string) {
  return RESULTS[result] ?? PUSH
}

type CellContext = { side: PickBoardSide; market: PickBoardMarket; game: PickBoardContest }

type CellState = { status?: string; selected: boolean; disabled: boolean }

/** A game in progress still accepts wagers, but no pick'em picks. */
function isClosedForPlay({ closed, live }: PickBoardContest, isWager: boolean): boolean {
  return closed || (live && !isWager)
}

/** Returns an outcome's status text, and whether its cell is selected or disabled. */
export function cellState(
  context: CellContext,
  hasPrice: boolean,
  pickState: PickState,
): CellState {
  const { side, market, game } = context
  const { canPlay, isWager, isRemoving = false, tallies, limit, entriesMade } = pickState
  const { balance, legs } = pickState
  const hash = hashOf(side)
  const isPicked = tallies.has(hash)
  const isLeg = legs?.includes(hash) ?? false
  const isBlocked = !isPicked && isClosedForPlay(game, isWager)
  const hasNoPrice = isWager && !isPicked && !isLeg && !hasPrice
  const isUnavailable = !canPlay || isBlocked || hasNoPrice

  if (legs) {
    const isSameGame = !isLeg && sidesOf(game).some(other => legs.includes(hashOf(other)))
    const status = isLeg ? 'Added' : isSameGame ? 'Same game' : undefined
    return {
      status: hasNoPrice ? 'No price' : status,
      selected: isLeg,
      disabled: isUnavailable || isSameGame,
    }
  }

  const hasOtherSide =
    !isWager && !isPicked && market.sides.some(other => tallies.has(hashOf(other)))
  const isOverLimit = !isPicked && limit > 0 && entriesMade >= limit
  const status =
    [
      hasNoPrice && 'No price',
      isBlocked && (game.closed ? 'Closed' : 'Started'),
      hasOtherSide && 'Other side',
      isOverLimit && 'Limit reached',
      isWager && isPicked && 'Add more',
    ].find(Boolean) || undefined
  const isSpent = isWager && balance <= 0
  // A new pick has no id until the next refetch. Without an id it can't be removed.
  const hasId = !!tallies.get(hash)?.firstPick.competition_pick_id
  const cantBeRemoved = !isWager && isPicked && (isRemoving || !hasId)
  return {
    status,
    selected: isPicked,
    disabled: isUnavailable || isSpent || hasOtherSide || isOverLimit || cantBeRemoved,
  }
}

export function hashOf({ contract }: PickBoardSide): OrderContextHash {
  return contract.order_context_hash
}

export function sidesOf({ markets }: PickBoardContest): PickBoardSide[] {
  return markets.flatMap(({ sides }) => sides)
}

export function hasPick(market: PickBoardMarket, picked: (hash: OrderContextHash) => boolean) {
  return market.sides.some(side => picked(hashOf(side)))
}

/** Returns the next game with a market left to pick, starting with the game of the latest pick. */
export function nextGameToPick(
  board: PickBoardContest[],
  justPicked: OrderContextHash,
  { tallies, isWager }: Pick<PickState, 'tallies' | 'isWager'>,
): PickBoardContest | undefined {
  const picked = (hash: OrderContextHash) => hash === justPicked || tallies.has(hash)
  const from = board.findIndex(game => sidesOf(game).some(side => hashOf(side) === justPicked))
  if (from < 0) return undefined
  return board
    .slice(from)
    .find(
      game =>
        !isClosedForPlay(game, isWager) && game.markets.some(market => !hasPick(market, picked)),
    )
}
