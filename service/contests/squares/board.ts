import { randomInt } from 'node:crypto'
import { Cents, Flag, fields, Id, Optional, readerOf, Time, Word } from '@quorvex/service/http'
import { type Contest, contestById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Payment } from '../core/engagement'
import type { Given } from '../core/given'
import { checkMeans, purseFor } from '../core/money'
import { playState } from '../core/playState'

/** A hundred squares over the last digits of a game's score. Amounts are cents. */
export type Board = {
  contest: Contest
  squares: Square[]
  /** Nobody sees the bids until the auction closes. */
  sealed: boolean
  /** The lowest bid. */
  price: number
  /** Squares may change hands once the digits are known. */
  resale: boolean
  /** What the columns and the rows stand for: home across, away down. */
  digits?: { home: number[]; away: number[] }
  bids: SealedBid[]
  offers: Offer[]
  /** Squares that somebody else took over, by player. */
  lost: Map<string, Set<Square>>
  /** How many times the board pays. */
  frequency: number
  results: Result[]
  /** What each period pays, from the first one on, and the fee that is due once it has been won. */
  payouts: { cents: number; fee: number }[]
  /** What went back at the end because nobody won it, by player. */
  returned: Map<string, number>
}

export type Square = {
  square_id: string
  x: number
  y: number
  holding?: Holding
  lastTrade?: number
}

/** `cents` is what the auction brought in; a resale doesn't change it. */
type Holding = { player_id: string; cents: number; payments: Payment[] }

/** A raise is paid beside what was paid before. */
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
    /** The digits are known from the start, and each square has its own worth. */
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

/** Later than that, squares would be bought against a score that exists already. */
export function lastCall(world: World, engagement: Engagement): number {
  const { status, starts_at } = boardOf(engagement).contest
  if (status === 'scheduled') return starts_at + LATEST_CLOSE_MS
  return status === 'live' ? Math.min(starts_at, world.clock.now()) + LATEST_CLOSE_MS : 0
}

export function drawDigits(board: Board) {
  board.digits ??= { home: shuffledDigits(), away: shuffledDigits() }
}

/** Money hangs on it, so nobody may be able to foresee it. */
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

/** A square that changes hands is no longer asked for by who held it, nor bid for by who holds it now. */
export function dropPassedOffers(board: Board, square: Square, holder: string) {
  board.offers = board.offers.filter(
    each => each.square !== square || (each.player_id !== holder && each.type === 'bid'),
  )
}

/** Nobody may hold more than half the board. `more` are the squares that would come on top. */
export function checkShare(board: Board, player_id: string, more: number) {
  const most = board.squares.length / 2
  if (heldBy(board, player_id).length + more > most) {
    throw new Refusal(409, `Nobody may hold more than half the board, which is ${most} squares.`)
  }
}

/** Whether a player may buy one more square from its holder. */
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

/** The game was called off once the board had begun to pay. */
export function isBrokenOff(engagement: Engagement): boolean {
  const { results, frequency } = boardOf(engagement)
  return engagement.status === 'settled' && results.length < frequency
}

/** What the auction has brought in. */
export function boardPot({ squares }: Board): number {
  return squares.reduce((sum, { holding }) => sum + (holding?.cents ?? 0), 0)
}
