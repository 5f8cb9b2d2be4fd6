import { formatMoney } from '@quorvex/service/exchange'
import { isOpen, scoreOf } from '@quorvex/service/sports'
import { splitCents, type World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { award, latestPayments, potAccount, potMoney, refund, takeFee } from '../core/money'
import { cancel, finish } from '../core/stages'
import { type Board, boardOf, boardPot, type Square } from './board'
import { pushBoard } from './notifications'

const CHECK_INTERVAL_MS = 15_000

const LABELS: Record<number, string[]> = {
  1: ['Final'],
  2: ['Halftime', 'Final'],
  4: ['1st quarter', 'Halftime', '3rd quarter', 'Final'],
}

export type Score = { home: number; away: number }

export function labelOf({ payoutCount }: Board, period: number): string {
  return LABELS[payoutCount]?.[period - 1] ?? `Period ${period}`
}

/** Checks the game again and again until the last period has been paid. */
export function followGame(world: World, engagement: Engagement) {
  payPlayedPeriods(world, engagement)
  if (engagement.status !== 'locked') return
  world.clock.schedule(world.clock.now() + CHECK_INTERVAL_MS, () => followGame(world, engagement))
}

export function payPlayedPeriods(world: World, engagement: Engagement) {
  const board = boardOf(engagement)
  while (engagement.status === 'locked' && isScoreFinal(board, board.results.length + 1)) {
    if (board.contest.status === 'postponed') callOff(world, engagement, board)
    else payPeriod(world, engagement, scoreAfter(board, board.results.length + 1))
  }
}

/**
 * Pays the next period by its final score. If nobody holds the winning square,
 * neither a prize nor a fee is paid.
 */
export function payPeriod(world: World, engagement: Engagement, score: Score) {
  const board = boardOf(engagement)
  const period = board.results.length + 1
  if (period === 1) board.payouts = payoutsOf(world, engagement, board)
  const square = squareAt(board, score)
  const winner = square?.holding?.player_id
  const entry = engagement.entries.get(winner ?? '')
  const { cents, fee } = (entry && board.payouts[period - 1]) ?? { cents: 0, fee: 0 }
  takeFee(world, engagement, fee)
  if (entry) award(world, engagement, entry, cents)
  board.results.push({ result_id: world.newId(), period, ...score, square, winner, cents })
  if (period === board.payoutCount) settleBoard(world, engagement, board)
  pushBoard(world, engagement, {})
}

function payoutsOf(world: World, engagement: Engagement, { payoutCount }: Board) {
  const { fee, paid } = potMoney(world, engagement)
  const periods: number[] = Array(payoutCount).fill(1)
  const fees = splitCents(fee, periods)
  return splitCents(paid, periods).map((cents, index) => ({ cents, fee: fees[index] ?? 0 }))
}

/** The game was called off. If no period has been paid yet, the whole contest is cancelled. */
function callOff(world: World, engagement: Engagement, board: Board) {
  if (board.results.length === 0) return cancel(world, engagement)
  settleBoard(world, engagement, board)
  pushBoard(world, engagement, {})
}

/**
 * Settles the contest and refunds the prizes that nobody won, in proportion to the prices of the squares.
 * There are such prizes if not all squares were sold, or if the game was called off.
 */
function settleBoard(world: World, engagement: Engagement, board: Board) {
  board.offers = []
  const { refunds } = board
  const pot = boardPot(board)
  const unwon = world.ledger.balance(potAccount(engagement))
  const held = board.squares.flatMap(({ holding }) => holding ?? [])
  const holders = [...new Set(held.map(({ player_id }) => player_id))].map(player_id => {
    const own = held.filter(holding => holding.player_id === player_id)
    return { own, costs: own.map(({ cents }) => cents) }
  })
  // Divide the money among the players first, and then among each player's squares. If each square were
  // rounded separately, the differences would add up for players with many squares.
  const shares = splitCents(
    unwon,
    holders.map(({ costs }) => costs.reduce((sum, cents) => sum + cents, 0)),
  )
  const parts = holders.flatMap(({ costs }, index) => splitCents(shares[index] ?? 0, costs))
  holders
    .flatMap(({ own }) => own)
    .forEach(({ player_id, payments }, index) => {
      const entry = engagement.entries.get(player_id)
      if (!entry) return
      // Refund the payments for this square, so that the money returns to the balance that it came from.
      // `latestPayments` takes payments from the end of the list, so move them there.
      const others = entry.payments.filter(payment => !payments.includes(payment))
      entry.payments = [...others, ...payments]
      const part = parts[index] ?? 0
      refund(world, engagement, entry, latestPayments(entry, part))
      refunds.set(player_id, (refunds.get(player_id) ?? 0) + part)
    })
  const won = [...engagement.winnings.values()].reduce((sum, cents) => sum + cents, 0)
  const money = { pot, fee: pot - won - unwon, paid: won + unwon }
  finish(world, engagement, money, ({ player_id }) => {
    const cents = refunds.get(player_id) ?? 0
    const amount = formatMoney(cents, engagement.market_type)
    return cents > 0 ? `${amount} that nobody won came back to you.` : ''
  })
}

/** Returns the square that matches a score, or undefined until the digits are drawn. */
export function squareAt({ digits, squares }: Board, { home, away }: Score): Square | undefined {
  if (!digits) return undefined
  const [x, y] = [digits.home.indexOf(home % 10), digits.away.indexOf(away % 10)]
  return squares.find(square => square.x === x && square.y === y)
}

/**
 * Returns the period of the game with which a period of the board ends. For example, a board that pays
 * twice pays after the second and the fourth quarter.
 */
function lastPeriod({ contest, payoutCount }: Board, period: number): number {
  return (contest.league.sport.periods * period) / payoutCount
}

function isOver(board: Board, period: number): boolean {
  return !isOpen(board.contest) || hasNextPeriodBegun(board, period)
}

/**
 * Whether the score of a period is final. The last period's score can still be
 * corrected until the game is paid out.
 */
function isScoreFinal(board: Board, period: number): boolean {
  const { status } = board.contest
  return status === 'closed' || status === 'postponed' || hasNextPeriodBegun(board, period)
}

/** Whether the game has already reached the board's next period. */
function hasNextPeriodBegun(board: Board, period: number): boolean {
  const { contest, payoutCount } = board
  return period < payoutCount && contest.periods.length > lastPeriod(board, period)
}

/** Returns the score at the end of a period. The last period includes overtime. */
function scoreAfter(board: Board, period: number): Score {
  const { contest, payoutCount } = board
  const last = period === payoutCount ? Infinity : lastPeriod(board, period)
  const [away, home] = scoreOf({ ...contest, periods: contest.periods.slice(0, last) })
  return { home, away }
}

/** Returns the score of each period that has begun. */
export function periodScores(board: Board) {
  const { contest, payoutCount, results } = board
  if (contest.status === 'scheduled' || contest.status === 'postponed') return []
  const begun = Array.from({ length: payoutCount }, (_, index) => index + 1).filter(
    period => period === 1 || isOver(board, period - 1),
  )
  return begun.map(period => ({
    period,
    score: results[period - 1] ?? scoreAfter(board, period),
    isOver: isOver(board, period),
    isLatest: period === begun.length,
  }))
}
