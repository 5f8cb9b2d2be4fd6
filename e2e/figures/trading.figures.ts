import type { OrderActivity, PortfolioEntry } from '@quorvex/api'
import { describeChange } from '@quorvex/exchange/books/live/changes'
import { ownOrdersIn, ownOrdersOn, subtractOwnOrders } from '@quorvex/exchange/books/ownOrders'
import { toSettledRow } from '@quorvex/exchange/holdings/settledRow'
import { totalsOf } from '@quorvex/exchange/holdings/totals'
import {
  type OrderOutcome,
  type OrderSide,
  outcomeOf,
} from '@quorvex/exchange/orders/outcome/orderOutcome'
import {
  contractsToStake,
  MIN_SALE_STAKE,
  previewSell,
  profitOf,
  sellablePart,
} from '@quorvex/exchange/orders/selling/saleRules'
import { summarize } from '@quorvex/features/portfolio/history/settled'
import {
  expectedReturn,
  limitTerms,
  marketTerms,
  splitBuy,
} from '@quorvex/features/trading/ticket/buy/buying'
import { findEntry, ordersAccount } from '@quorvex/service/exchange/core/holdings'
import { publish } from '@quorvex/service/exchange/core/publish'
import { accept } from '@quorvex/service/exchange/core/trading/challenges'
import { cancel, workingOrder } from '@quorvex/service/exchange/core/trading/orders'
import { orderActivity } from '@quorvex/service/exchange/records/activity'
import { portfolioOf } from '@quorvex/service/exchange/records/portfolio'
import { openMarket } from '@quorvex/service/exchange/testing'
import { pick, seededRandom } from '@quorvex/service/world'
import { asReceived, seedsOf } from './stories'

jest.mock('@quorvex/frame/player', () => ({}))

const START = 100

/**
 * The largest difference that rounding may cause, in dollars. Each match of
 * two orders is rounded to a cent.
 */
const ROUNDING = 0.04

/** How far above the best price a market buy may pay, in dollars. */
const COLLAR = 0.05

type Market = ReturnType<typeof openMarket>
type Player = ReturnType<Market['join']>

/** An amount that a player is shown after one step, next to the amount that the ledger has moved. */
type Figure = { label: string; shown: number; moved: number }

test.each(seedsOf(20))('traders see the amounts that the ledger moves (seed %i)', seed => {
  const market = openMarket()
  const { away, home, join, finish } = market
  const random = seededRandom(seed)
  const players = [join(), join(), join(), join()]
  const figures: Figure[] = []

  for (let step = 0; step < 60; step++) {
    const player = players[step % players.length] as Player
    const before = players.map(each => ({
      cash: each.cash(),
      gains: pendingGains(market, each),
      book: bookFor(market, each),
    }))
    const act = pick(random, [buy, buy, buy, sell, sell, cancelOrder, challenge]) ?? buy
    const key = pick(random, [away, home]) ?? home
    const rival = players[(step + 1) % players.length] as Player
    const shownChanges = act({ market, player, key, rival, random, figures })

    for (const [index, each] of players.entries()) {
      const { cash = 0, gains: gainsBefore = 0, book = {} } = before[index] ?? {}
      const now = bookFor(market, each)
      const balanceChange = each.cash() - cash
      const shownChange = shownChanges.get(each) ?? toastProceeds(book, now, [away, home])
      // Players without an entry in `shownChanges` only see toasts about their sales. These toasts include
      // the gain, but the ledger pays it only when the game settles. So it is added here.
      const moved = shownChanges.has(each)
        ? balanceChange
        : balanceChange + pendingGains(market, each) - gainsBefore
      figures.push({ label: `${act.name}, the balance of ${index}`, shown: shownChange, moved })
      const shownTotal = totalsOf(Object.values(now).map(withoutSales)).working
      const ledgerTotal = market.world.ledger.balance(ordersAccount(each.player_id)) / 100
      figures.push({
        label: `the working orders of ${index}`,
        shown: shownTotal,
        moved: ledgerTotal,
      })
    }
  }

  finish(Math.floor(random() * 3), 1)
  for (const [index, each] of players.entries()) {
    const { net } = summarize(asReceived<PortfolioEntry[]>(each.history()).map(toSettledRow))
    figures.push({ label: `the history of ${index}`, shown: net, moved: each.cash() - START })
  }
  const isWrong = ({ shown, moved }: Figure) => !(Math.abs(shown - moved) <= ROUNDING)
  expect(figures.filter(isWrong)).toEqual([])
})

type Step = {
  market: Market
  player: Player
  key: string
  rival: Player
  random: () => number
  figures: Figure[]
}

/** For each player whose balance a step changes, the change that the app shows for it. */
type BalanceChanges = Map<Player, number>

function buy({ market, player, key, random, figures }: Step): BalanceChanges {
  const { levels } = bookWithoutOwnOrders(market, key, player)
  const typed = (100 + Math.floor(random() * 900)) / 100
  const [best] = random() < 0.5 ? levels : []
  const terms = best ? marketTerms(best.price, COLLAR) : limitTerms(30 + Math.floor(random() * 40))
  // Buy only what fills at once. The rest of a market buy would keep the higher price limit, which
  // other players' tickets don't know.
  const amount = best ? splitBuy(levels, terms.ceiling, typed).fills : typed
  const ticket = {
    ...splitBuy(levels, terms.ceiling, amount),
    ...expectedReturn(amount, terms, levels),
  }
  const contracts = () => player.held(key)?.contracts ?? 0
  const before = contracts()
  const sent = player.buy(key, terms.price, amount, { collar_pct: best && COLLAR })
  if (sent.placement_status === 'failed') return new Map([[player, 0]])
  const { filledAmount, restingAmount } = outcomeOfOrder(market, player, sent, 'buy')
  const shares = contracts() - before + restingAmount / terms.price
  figures.push({ label: 'what fills', shown: ticket.fills, moved: filledAmount })
  figures.push({ label: 'what rests', shown: ticket.rests, moved: restingAmount })
  figures.push({ label: 'the shares', shown: ticket.shares, moved: shares })
  figures.push({ label: 'to win', shown: ticket.profit, moved: shares - amount })
  return new Map([[player, -filledAmount - restingAmount]])
}

function sell({ market, player, key, random, figures }: Step): BalanceChanges {
  const part = sellablePart(bookFor(market, player)[key])
  const share = pick(random, [0.25, 0.5, 1]) ?? 1
  const offered = part.contracts * share
  const stake = contractsToStake(offered, part.basis, part.stake, share === 1)
  const ask = (20 + Math.floor(random() * 60)) / 100
  const ticket = previewSell(
    bookWithoutOwnOrders(market, key, player).bids,
    offered,
    ask,
    part.basis,
  )
  const sent = stake < MIN_SALE_STAKE ? undefined : player.sell(key, ask, stake)
  if (sent?.placement_status !== 'placed') return new Map([[player, 0]])
  const outcome = outcomeOfOrder(market, player, sent, 'sell')
  const { filledAmount, restingAmount, contractsSold = 0, fills = [] } = outcome
  const gained = fills.reduce(
    (sum, { amount = 0, contracts = 0 }) => sum + profitOf(amount, contracts, part.basis),
    0,
  )
  const rest = restingAmount * ask
  const gains = gained + profitOf(rest, restingAmount, part.basis)
  // Compare money, not contracts: rounding by a cent changes the number of contracts by several hundredths.
  figures.push({
    label: 'the value of the sold part',
    shown: ticket.filledContracts * ask,
    moved: contractsSold * ask,
  })
  figures.push({ label: 'the cash from the sale', shown: ticket.cashNow, moved: filledAmount })
  figures.push({ label: 'the value of the resting part', shown: ticket.restCash, moved: rest })
  figures.push({
    label: 'the gains at the settlement',
    shown: ticket.paidAtSettlement,
    moved: gains,
  })
  return new Map([[player, filledAmount - gained]])
}

/** The app's confirmation says that the unfilled amount is returned. */
function cancelOrder({ market, player, key }: Step): BalanceChanges {
  const [order] = player.held(key)?.resting_buy_orders ?? []
  if (!order) return new Map()
  const { world } = market
  publish(world, () => cancel(world, workingOrder(world, player.player_id, order.order_id)))
  return new Map([[player, order.open_amt]])
}

function challenge({ market: { world }, player, key, rival }: Step): BalanceChanges {
  const sent = player.buy(key, 0.4, 2, { h2h_id: rival.player_id })
  const [orderId = ''] = sent.order_context?.order_ids ?? []
  if (!orderId || rival.cash() < 3) return new Map([[player, orderId ? -2 : 0]])
  publish(world, () => accept(world, rival.player_id, orderId))
  return new Map([
    [player, -2],
    [rival, -3],
  ])
}

/** Returns what the ticket shows about an order once its outcome is final. */
function outcomeOfOrder(
  market: Market,
  player: Player,
  sent: { order_context?: { order_ids: string[] } },
  side: OrderSide,
): OrderOutcome {
  const [orderId = ''] = sent.order_context?.order_ids ?? []
  const following = { orderId, side, hadTimeToFill: true, hasTimedOut: true }
  return outcomeOf(activityOf(market, player, orderId), following)
}

function activityOf({ world }: Market, { player_id }: Player, orderId: string): OrderActivity {
  return asReceived(orderActivity(world, player_id, orderId))
}

/** Adds up the proceeds in the toasts about sales that other players' orders have filled. */
function toastProceeds(before: Book, now: Book, keys: string[]): number {
  return keys.reduce((sum, key) => {
    const change = describeChange(before[key], now[key])
    return change?.kind === 'closed' ? sum + change.proceeds : sum
  }, 0)
}

/** Returns the gains from a player's sales, which are paid when the game settles. */
function pendingGains({ world, away, home }: Market, { player_id }: Player): number {
  const gainOn = (key: string) => findEntry(world, player_id, 'FOR_MONEY', key)?.holding.gain ?? 0
  return (gainOn(away) + gainOn(home)) / 100
}

type Book = Record<string, PortfolioEntry>

function bookFor({ world }: Market, { player_id }: Player): Book {
  return asReceived(portfolioOf(world, player_id, 'FOR_MONEY'))
}

function withoutSales(entry: PortfolioEntry): PortfolioEntry {
  return { ...entry, resting_sell_orders: [] }
}

/** Returns an outcome's order book as this player sees it, without their own orders. */
function bookWithoutOwnOrders(market: Market, key: string, player: Player) {
  const own = ownOrdersIn(bookFor(market, player))[market.contest_id]
  const { offers, bids } = ownOrdersOn(key, own ?? {})
  const book = market.book(key)
  return {
    levels: subtractOwnOrders(book.levels, offers),
    bids: subtractOwnOrders(book.bids, bids),
  }
}
