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
      stake: (before?.stake ?? 0) + (Number(pick.stake) || 0),
      potential: (before?.potential ?? 0) + (Number(pick.potential_winnings) || 0),
    })
  }
  return tallies
}

/** Picks and parlays whose games were called off leave their places to others. */
export function countEntries(picks: CompetitionPick[], parlays: CompetitionParlay[]): number {
  const stands = ({ result_ind }: { result_ind?: string | null }) => result_ind !== 'void'
  return talliesOf(picks.filter(stands)).size + parlays.filter(stands).length
}

/** How the player stands in the contest while they pick. */
export type Picking = {
  canPlay: boolean
  isWager: boolean
  tallies: Map<OrderContextHash, PickTally>
  /** Outcomes whose picking or taking back the service hasn't answered yet. */
  underWay: Set<OrderContextHash>
  /** The most entries; 0 is no bound. */
  limit: number
  entriesMade: number
  /** The contest runs, and a game of it still takes picks. */
  isUnderWay: boolean
  /** One of the player's picks can still be taken back. */
  canSwap: boolean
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
const PICKED = { label: 'Picked', tone: 'primary' } as const

/** What became of a pick that has been graded. */
export function resultOf(result: string) {
  return RESULTS[result] ?? PUSH
}

/** What a folded game says of the player's picks in it: how many there are, or what became of them. */
export function pickedBadges(game: PickBoardContest, { tallies }: Pick<Picking, 'tallies'>) {
  const picks = sidesOf(game).flatMap(side => tallies.get(hashOf(side))?.first ?? [])
  const looks = picks.map(({ result_ind }) => (result_ind ? resultOf(result_ind) : PICKED))
  return [...new Set(looks)].map(look => {
    const count = looks.filter(other => other === look).length
    const isAll = look !== PICKED && picks.length === 1
    return { label: isAll ? look.label : `${count} ${look.label.toLowerCase()}`, tone: look.tone }
  })
}

type Place = { side: PickBoardSide; market: PickBoardMarket; game: PickBoardContest }

type CellState = { status?: string; selected: boolean; disabled: boolean }

/** Games under way still take wagers, but no picks. */
export function isClosedForPlay({ closed, live }: PickBoardContest, isWager: boolean): boolean {
  return closed || (live && !isWager)
}

/** What an outcome says, and whether a tap on it does anything. */
export function cellState(place: Place, hasPrice: boolean, picking: Picking): CellState {
  const { side, market, game } = place
  const { canPlay, isWager, tallies, underWay, limit, entriesMade, balance, legs } = picking
  const hash = hashOf(side)
  const isWaiting = underWay.has(hash)
  const isPicked = tallies.has(hash)
  const isLeg = legs?.includes(hash) ?? false
  const isClosed = isClosedForPlay(game, isWager)
  const hasNoPrice = isWager && !isPicked && !isLeg && !hasPrice
  const selected = legs ? isLeg : isPicked || isWaiting
  const always = !canPlay || isClosed || hasNoPrice

  if (legs) {
    const isSameGame = !isLeg && sidesOf(game).some(other => legs.includes(hashOf(other)))
    const status = isLeg ? 'Added' : isSameGame ? 'Same game' : undefined
    return {
      status: hasNoPrice ? 'No price' : status,
      selected,
      disabled: always || isSameGame,
    }
  }

  const hasOtherSide =
    !isWager &&
    !selected &&
    market.sides.some(other => tallies.has(hashOf(other)) || underWay.has(hashOf(other)))
  const isOverLimit = !selected && limit > 0 && entriesMade >= limit
  const result = !isWager && tallies.get(hash)?.first.result_ind
  const status =
    [
      result && resultOf(result).label,
      hasNoPrice && 'No price',
      // A pick that stands needs no reason.
      isClosed && (isWager || !isPicked) && (game.closed ? 'Closed' : 'Started'),
      hasOtherSide && 'Other side',
      isOverLimit && 'Limit reached',
      isWager && isPicked && 'Add more',
    ].find(Boolean) || undefined
  const isSpent = isWager && balance <= 0
  return {
    status,
    selected,
    disabled: always || isSpent || hasOtherSide || isOverLimit || (!isWager && isWaiting),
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
