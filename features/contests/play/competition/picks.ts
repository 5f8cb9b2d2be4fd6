import type { CompetitionParlay, CompetitionPick, OrderContextHash } from '@quorvex/api'
import type { PickBoardContest, PickBoardMarket, PickBoardSide } from './pickBoard'

/** What the player has on one outcome, parlays aside. */
export type PickTally = { first: CompetitionPick; count: number; stake: number; potential: number }

export function talliesOf(picks: CompetitionPick[] = []): Map<OrderContextHash, PickTally> {
  const tallies = new Map<OrderContextHash, PickTally>()
  for (const pick of picks) {
    if (pick.competition_parlay_id) continue
    const before = tallies.get(pick.order_context_hash)
    tallies.set(pick.order_context_hash, {
      first: before?.first ?? pick,
      count: (before?.count ?? 0) + 1,
      stake: (before?.stake ?? 0) + (pick.stake ?? 0),
      potential: (before?.potential ?? 0) + (pick.potential_winnings ?? 0),
    })
  }
  return tallies
}

/** Several wagers on one outcome count once. */
export function countEntries(picks: CompetitionPick[], parlays: CompetitionParlay[]): number {
  return talliesOf(picks).size + parlays.length
}

/** How the player stands in the contest while they pick. */
export type Picking = {
  canPlay: boolean
  isWager: boolean
  tallies: Map<OrderContextHash, PickTally>
  /** A pick of a pick'em is being taken back. */
  isRemoving?: boolean
  /** The most entries; 0 is no bound. */
  limit: number
  entriesMade: number
  /** What is left to stake in a wager contest. */
  balance: number
  /** The legs of the parlay that is being built. */
  legs?: OrderContextHash[]
}

const RESULTS: Record<string, { label: string; tone: 'positive' | 'negative' } | undefined> = {
  win: { label: 'Won', tone: 'positive' },
  lose: { label: 'Lost', tone: 'negative' },
}

const PUSH = { label: 'Push', tone: 'neutral' } as const

/** What became of a pick that has been graded. */
export function resultOf(result: string) {
  return RESULTS[result] ?? PUSH
}

type Place = { side: PickBoardSide; market: PickBoardMarket; game: PickBoardContest }

type CellState = { status?: string; selected: boolean; disabled: boolean }

/** Games under way still take wagers, but no picks. */
function isClosedForPlay({ closed, live }: PickBoardContest, isWager: boolean): boolean {
  return closed || (live && !isWager)
}

/** What an outcome says, and whether a tap on it does anything. */
export function cellState(place: Place, hasPrice: boolean, picking: Picking): CellState {
  const { side, market, game } = place
  const { canPlay, isWager, isRemoving = false, tallies, limit, entriesMade } = picking
  const { balance, legs } = picking
  const hash = hashOf(side)
  const isPicked = tallies.has(hash)
  const isLeg = legs?.includes(hash) ?? false
  const isBlocked = !isPicked && isClosedForPlay(game, isWager)
  const hasNoPrice = isWager && !isPicked && !isLeg && !hasPrice
  const never = !canPlay || isBlocked || hasNoPrice

  if (legs) {
    const isSameGame = !isLeg && sidesOf(game).some(other => legs.includes(hashOf(other)))
    const status = isLeg ? 'Added' : isSameGame ? 'Same game' : undefined
    return {
      status: hasNoPrice ? 'No price' : status,
      selected: isLeg,
      disabled: never || isSameGame,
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
  // The next read names the pick, for it to be taken back.
  const isNamed = !!tallies.get(hash)?.first.competition_pick_id
  const cantBeTakenBack = !isWager && isPicked && (isRemoving || !isNamed)
  return {
    status,
    selected: isPicked,
    disabled: never || isSpent || hasOtherSide || isOverLimit || cantBeTakenBack,
  }
}

export function hashOf({ contract }: PickBoardSide): OrderContextHash {
  return contract.order_context_hash
}

export function sidesOf({ markets }: PickBoardContest): PickBoardSide[] {
  return markets.flatMap(({ sides }) => sides)
}

export function isAnswered(market: PickBoardMarket, picked: (hash: OrderContextHash) => boolean) {
  return market.sides.some(side => picked(hashOf(side)))
}

/** From the game just picked in onward, the first that still has something to pick. */
export function nextUnanswered(
  board: PickBoardContest[],
  justPicked: OrderContextHash,
  { tallies, isWager }: Pick<Picking, 'tallies' | 'isWager'>,
): PickBoardContest | undefined {
  const picked = (hash: OrderContextHash) => hash === justPicked || tallies.has(hash)
  const from = board.findIndex(game => sidesOf(game).some(side => hashOf(side) === justPicked))
  if (from < 0) return undefined
  return board
    .slice(from)
    .find(
      game =>
        !isClosedForPlay(game, isWager) && game.markets.some(market => !isAnswered(market, picked)),
    )
}
