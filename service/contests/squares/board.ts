import { randomInt } from 'node:crypto'
import { Cents, Flag, fields, Id, Optional, readerOf, Time, Word } from '@quorvex/service/http'
import { type Contest, contestById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Payment } from '../core/engagement'
import type { Given } from '../core/given'
import { checkMeans, purseFor } from '../core/money'
import { playState } from '../core/playState'

/**
 * A board of 10 × 10 squares. Each stands for a last digit of the home team's score and one of the
 * away team's. Amounts are in cents.
 */
export type Board = {
  contest: Contest
  squares: Square[]
  /** Bids are secret until the auction closes. */
  sealed: boolean
  /** The lowest bid. */
  price: number
  /** Whether players can resell squares once the digits are drawn. */
  resale: boolean
  /** The home team's digit of each column, and the away team's digit of each row. */
  digits?: { home: number[]; away: number[] }
  bids: SealedBid[]
  offers: Offer[]
  /** The squares on which a player was outbid, keyed by player id. */
  lost: Map<string, Set<Square>>
  /** How many times during the game the board pays: 1, 2 or 4. */
  frequency: number
  results: Result[]
  /** For each period, the prize and the fee. The fee is only taken if somebody wins the prize. */
  payouts: { cents: number; fee: number }[]
  /** Refunds of prizes that nobody won, keyed by player id. */
  returned: Map<string, number>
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

const USUAL_PRICE = 50
const SIDE = 10
const LATEST_CLOSE_MS = 10 * 60_000

const readBoard = readerOf(
  fields({
    event_id: Id,
    square_price: Optional(Cents),
    auction_type: Optional(Word('live', 'silent')),
    auction_closes_at: Optional(Time),
    payout_frequency: Optional(Word('1', '2', '4')),
    secondary_market: Optional(Flag),
    /** Draws the digits before the auction, so that bidders know what each square stands for. */
    digits_assigned: Optional(Flag),
  }),
)

export const { of: boardOf, set: setBoard } = playState<Board>()

export function create(world: World, engagement: Engagement, given: Given) {
  const frequency = given.payout_frequency
  const wanted = readBoard({ ...given, payout_frequency: frequency && String(frequency) })
  const contest = contestById(world, wanted.event_id)
  if (contest.contest_type !== 'team') throw new Refusal(400, 'Squares need a game of two teams.')
  if (contest.status !== 'scheduled') throw new Refusal(409, 'That game has started.')
  const board: Board = {
    contest,
    squares: Array.from({ length: SIDE * SIDE }, (_, place) => ({
      square_id: world.newId(),
      x: place % SIDE,
      y: Math.floor(place / SIDE),
    })),
    sealed: wanted.auction_type === 'silent',
    price: wanted.square_price ?? USUAL_PRICE,
    resale: wanted.secondary_market ?? false,
    bids: [],
    offers: [],
    lost: new Map(),
    frequency: Math.min(Number(wanted.payout_frequency ?? 4), contest.league.sport.periods),
    results: [],
    payouts: [],
    returned: new Map(),
  }
  if (wanted.digits_assigned) drawDigits(board)
  engagement.entryCost = board.price
  engagement.closes_at = wanted.auction_closes_at ?? engagement.closes_at
  setBoard(engagement, board)
}

/**
 * Entries close ten minutes after the start of the game at the latest. After that, bidders would know too
 * much about the score.
 */
export function lastCall(world: World, engagement: Engagement): number {
  const { status, starts_at } = boardOf(engagement).contest
  if (status === 'scheduled') return starts_at + LATEST_CLOSE_MS
  return status === 'live' ? Math.min(starts_at, world.clock.now()) + LATEST_CLOSE_MS : 0
}

export function drawDigits(board: Board) {
  board.digits ??= { home: shuffledDigits(), away: shuffledDigits() }
}

/** Uses secure random numbers, because the digits decide who wins money. */
function shuffledDigits(): number[] {
  const left = Array.from({ length: SIDE }, (_, digit) => digit)
  return Array.from({ length: SIDE }, () => left.splice(randomInt(left.length), 1)[0] ?? 0)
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
export function dropPassedOffers(board: Board, square: Square, holder: string) {
  board.offers = board.offers.filter(
    each => each.square !== square || (each.player_id !== holder && each.type === 'bid'),
  )
}

/** Refuses players who would hold more than half the board with `more` squares added. */
export function checkShare(board: Board, player_id: string, more: number) {
  const most = board.squares.length / 2
  if (heldBy(board, player_id).length + more > most) {
    throw new Refusal(409, `Nobody may hold more than half the board, which is ${most} squares.`)
  }
}

/** Refuses a player who can't buy another square from its holder. */
export function checkBuyer(world: World, engagement: Engagement, buyer: string, cents: number) {
  checkShare(boardOf(engagement), buyer, 1)
  checkMeans(world, buyer, purseFor(engagement, false), cents)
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
export function isBrokenOff(engagement: Engagement): boolean {
  const { results, frequency } = boardOf(engagement)
  return engagement.status === 'settled' && results.length < frequency
}

/** Returns the total of all prices in the auction. */
export function boardPot({ squares }: Board): number {
  return squares.reduce((sum, { holding }) => sum + (holding?.cents ?? 0), 0)
}
