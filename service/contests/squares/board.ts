import { randomInt } from 'node:crypto'
import { Cents, Flag, fields, Id, OneOf, Optional, Time, validatorFor } from '@quorvex/service/http'
import { type Contest, contestById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement, Payment } from '../core/engagement'
import { purseFor, requireFunds } from '../core/money'

/**
 * A board of 10 × 10 squares. Each stands for a last digit of the home team's score and one of the
 * away team's. Amounts are in cents.
 */
export type Board = {
  contest: Contest
  squares: Square[]
  /** Bids are secret until the auction closes. */
  isSealed: boolean
  /** The lowest bid. */
  minBid: number
  /** Whether players can resell squares once the digits are drawn. */
  allowsResale: boolean
  /** The home team's digit of each column, and the away team's digit of each row. */
  digits?: { home: number[]; away: number[] }
  bids: SealedBid[]
  offers: Offer[]
  /** The squares on which a player was outbid, keyed by player id. */
  outbidSquares: Map<string, Set<Square>>
  /** How many times during the game the board pays: 1, 2 or 4. */
  payoutCount: number
  results: Result[]
  /** For each period, the prize and the fee. The fee is only taken if somebody wins the prize. */
  payouts: { cents: number; fee: number }[]
  /** Refunds of prizes that nobody won, keyed by player id. */
  refunds: Map<string, number>
}

export type Square = {
  square_id: string
  x: number
  y: number
  holding?: Holding
  lastTrade?: number
}

/** `cents` is the price in the auction. Reselling the square doesn't change it. */
type Holding = { player_id: string; cents: number; payments: Payment[] }

/** `payments` has the first payment and one more for each raise. */
export type SealedBid = Holding & { bid_id: string; square: Square }

export type Offer = {
  offer_id: string
  square: Square
  player_id: string
  type: 'ask' | 'bid'
  cents: number
}

type Result = {
  result_id: string
  period: number
  home: number
  away: number
  square?: Square
  winner?: string
  cents: number
}

const DEFAULT_PRICE = 50
const SIDE_LENGTH = 10
const LATEST_CLOSE_MS = 10 * 60_000

const readBoard = validatorFor(
  fields({
    event_id: Id,
    square_price: Optional(Cents),
    auction_type: Optional(OneOf('live', 'silent')),
    auction_closes_at: Optional(Time),
    payout_frequency: Optional(OneOf('1', '2', '4')),
    secondary_market: Optional(Flag),
    /** Draws the digits before the auction, so that bidders know what each square stands for. */
    digits_assigned: Optional(Flag),
  }),
)

export const { of: boardOf, set: setBoard } = defineContestState<Board>()

export function create(world: World, engagement: Engagement, given: ContestFields) {
  const payoutCount = given.payout_frequency
  const wanted = readBoard({ ...given, payout_frequency: payoutCount && String(payoutCount) })
  const contest = contestById(world, wanted.event_id)
  if (contest.contest_type !== 'team') throw new Refusal(400, 'Squares need a game of two teams.')
  if (contest.status !== 'scheduled') throw new Refusal(409, 'That game has started.')
  const board: Board = {
    contest,
    squares: Array.from({ length: SIDE_LENGTH * SIDE_LENGTH }, (_, index) => ({
      square_id: world.newId(),
      x: index % SIDE_LENGTH,
      y: Math.floor(index / SIDE_LENGTH),
    })),
    isSealed: wanted.auction_type === 'silent',
    minBid: wanted.square_price ?? DEFAULT_PRICE,
    allowsResale: wanted.secondary_market ?? false,
    bids: [],
    offers: [],
    outbidSquares: new Map(),
    payoutCount: Math.min(Number(wanted.payout_frequency ?? 4), contest.league.sport.periods),
    results: [],
    payouts: [],
    refunds: new Map(),
  }
  if (wanted.digits_assigned) drawDigits(board)
  engagement.entryCost = board.minBid
  engagement.closes_at = wanted.auction_closes_at ?? engagement.closes_at
  setBoard(engagement, board)
}

/**
 * Entries close ten minutes after the start of the game at the latest. After that, bidders would know too
 * much about the score.
 */
export function latestEntryTime(world: World, engagement: Engagement): number {
  const { status, starts_at } = boardOf(engagement).contest
  if (status === 'scheduled') return starts_at + LATEST_CLOSE_MS
  return status === 'live' ? Math.min(starts_at, world.clock.now()) + LATEST_CLOSE_MS : 0
}

export function drawDigits(board: Board) {
  board.digits ??= { home: shuffledDigits(), away: shuffledDigits() }
}

/** Uses secure random numbers, because the digits decide who wins money. */
function shuffledDigits(): number[] {
  const left = Array.from({ length: SIDE_LENGTH }, (_, digit) => digit)
  return Array.from({ length: SIDE_LENGTH }, () => left.splice(randomInt(left.length), 1)[0] ?? 0)
}

export function squareById({ squares }: Board, square_id: string): Square {
  const square = squares.find(each => each.square_id === square_id)
  if (!square) throw new Refusal(404, 'That square isn’t on this board.')
  return square
}

export function heldBy({ squares }: Board, player_id: string): Square[] {
  return squares.filter(({ holding }) => holding?.player_id === player_id)
}

/**
 * Removes the offers that make no sense after a change of holder: all offers to sell the square, and the
 * new holder's own offer to buy it.
 */
export function removeInvalidOffers(board: Board, square: Square, holder: string) {
  board.offers = board.offers.filter(
    each => each.square !== square || (each.player_id !== holder && each.type === 'bid'),
  )
}

/** Refuses players who would hold more than half the board with `more` squares added. */
export function refuseOverHalf(board: Board, player_id: string, more: number) {
  const half = board.squares.length / 2
  if (heldBy(board, player_id).length + more > half) {
    throw new Refusal(409, `Nobody may hold more than half the board, which is ${half} squares.`)
  }
}

/** Refuses a player who can't buy another square from its holder. */
export function checkBuyer(world: World, engagement: Engagement, buyer: string, cents: number) {
  refuseOverHalf(boardOf(engagement), buyer, 1)
  requireFunds(world, buyer, purseFor(engagement, false), cents)
}

export function canBuy(world: World, engagement: Engagement, buyer: string, cents: number) {
  try {
    checkBuyer(world, engagement, buyer, cents)
    return true
  } catch {
    return false
  }
}

/** Whether the game was called off after the board had started to pay. */
export function isCutShort(engagement: Engagement): boolean {
  const { results, payoutCount } = boardOf(engagement)
  return engagement.status === 'settled' && results.length < payoutCount
}

/** Returns the total of all prices in the auction. */
export function boardPot({ squares }: Board): number {
  return squares.reduce((sum, { holding }) => sum + (holding?.cents ?? 0), 0)
}
