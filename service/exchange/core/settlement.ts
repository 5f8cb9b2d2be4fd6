import { type Contest, isOpen } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { Pair } from '../state'
import { type Entry, exchangeIn, type Holding, type Result } from '../state'
import {
  holdingsOf,
  ownerAccount,
  payoutOf,
  refund,
  splitBetweenPurses,
  stakesAccount,
} from './holdings'
import { isHouse } from './house'
import { notifySettlement } from './notifications'
import { resultOf } from './results'
import { bestOffer } from './trading/book'
import { cancel } from './trading/orders'

/** Ends trading on a contest: keeps the last prices for display, and cancels all unfilled orders. */
export function closeMarkets(world: World, contest: Contest) {
  for (const pair of pairsOf(world, contest)) {
    pair.lastOffers ??= [bestOffer(pair.outcomes[0]), bestOffer(pair.outcomes[1])]
    const own = pair.entries.flatMap(({ orders }) => orders)
    // Practice orders aren't in the order book, so they are collected from the players' entries.
    const practice = own.filter(
      order => order.kind === 'buy' && !order.opponent && order.status === 'working',
    )
    const working = new Set([...pair.workingOrders[0], ...pair.workingOrders[1], ...practice])
    for (const order of working) cancel(world, order, 'closed')
    for (const challenge of new Set(pair.entries.flatMap(({ challenges }) => challenges))) {
      // For the two players, an unanswered challenge expires when the market closes.
      if (challenge.status === 'working') cancel(world, challenge, 'expired')
    }
  }
}

/** Pays out all contracts on a contest that is over. If it has no result, all stakes are returned. */
export function settle(world: World, contest: Contest) {
  if (isOpen(contest)) return
  closeMarkets(world, contest)
  for (const pair of pairsOf(world, contest)) {
    for (const entry of pair.entries) settleEntry(world, entry, resultOf(entry.outcome))
    pair.entries = []
  }
}

export function pairsOf(world: World, { contest_id }: Contest): Pair[] {
  return [...(exchangeIn(world).markets.get(contest_id)?.values() ?? [])].flat()
}

function settleEntry(world: World, entry: Entry, result: Result) {
  const { owner, market_type, outcome } = entry
  const cash = () => world.ledger.balance(ownerAccount(owner, 'cash'))
  const before = cash()
  for (const holding of holdingsOf(entry)) pay(world, entry, holding, result)
  const paid = cash() - before
  const settled = Object.assign(entry, { settled: { at: world.clock.now(), result, paid } })
  exchangeIn(world).entries.get(owner)?.delete(`${market_type}:${outcome.key}`)
  exchangeIn(world).changes.entries.add(entry)
  if (isHouse(owner)) return
  notifySettlement(world, settled)
  const history = exchangeIn(world).history.get(owner)
  if (history) history.push(settled)
  else exchangeIn(world).history.set(owner, [settled])
}

function pay(world: World, entry: Entry, holding: Holding, result: Result) {
  const { owner, market_type, outcome } = entry
  const payout = payoutOf(holding, result)
  if (result === 'draw') {
    const shares = splitBetweenPurses(payout, holding.paid)
    return refund(world, entry, holding, shares, `Returned: ${outcome.title}`)
  }
  // Winnings are paid in cash, even if the contracts were bought with promotional funds.
  const account = ownerAccount(owner, market_type === 'FREE' ? 'practice' : 'cash')
  const stakes = stakesAccount(outcome.pair, market_type)
  world.ledger.move(stakes, account, payout + holding.gain, `Settled: ${outcome.title}`)
}
