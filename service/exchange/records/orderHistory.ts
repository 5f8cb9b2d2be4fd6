/*
 * Turns the stored events of a purchase or challenge into a timeline that the player can read.
 * `orderHistoryOf` gathers the events, `eventRecord` converts their amounts and times, and
 * `eventText` words them. The settlement isn't a stored event: `settlementOf` derives it from the
 * entry and it is added after sorting. Amounts stay in hundredths until they are formatted or put
 * into a record.
 */
import type { World } from '@quorvex/service/world'
import { finalResult, netResult, payoutOf } from '../core/holdings'
import {
  formatCents,
  formatContracts,
  formatMoney,
  fromHundredths,
  heldSuffix,
} from '../core/money'
import type { BuyOrder, Entry, Order, OrderEvent } from '../state'

type EventText = { title: string; detail?: string }

/**
 * Returns the history of an order and of the sales of its position, oldest
 * event first, in words for the player.
 */
export function orderHistoryOf(world: World, order: BuyOrder, entry: Entry) {
  // Sales belong to the entry's shared position, so a challenge, which has an opponent, doesn't
  // list them.
  const sales = order.opponent ? [] : entry.orders.filter(({ kind }) => kind === 'sale')
  const events = [order, ...sales].flatMap(each =>
    each.events.map(event => eventRecord(world, each, event)),
  )
  // `flatMap` has made a new array, so sorting in place leaves the orders' own events untouched.
  // Events with equal times keep their order, the purchase before its sales.
  events.sort((a, b) => a.at.localeCompare(b.at))
  return [...events, ...settlementOf(world, order, entry)]
}

function eventRecord(world: World, order: Order, event: OrderEvent) {
  const { id, kind, at, amount, price, units } = event
  return {
    id,
    kind,
    order_id: order.order_id,
    amount: amount && fromHundredths(amount),
    price: price && fromHundredths(price),
    contracts: units && fromHundredths(units),
    at: world.clock.iso(at),
    ...eventText(order, event),
  }
}

function eventText(order: Order, event: OrderEvent): EventText {
  const { kind, amount = 0, held = 0, price = 0, units = 0 } = event
  const money = (cents: number) => formatMoney(cents, order.market_type)
  const contracts = `${formatContracts(units)} at ${formatCents(price)}`
  const isChallenge = order.kind === 'buy' && order.order_type === 'h2h'
  switch (kind) {
    case 'placed':
      return {
        title: isChallenge ? 'Challenge' : 'Order placed',
        detail: `${money(amount)} at ${formatCents(price)}`,
      }
    case 'filled':
      return { title: isChallenge ? 'Accepted' : `Filled ${money(amount)}`, detail: contracts }
    case 'expired':
      // The returned sum comes from the order's open amount, not from the event.
      return { title: 'Expired', detail: `${money(order.open)} returned` }
    case 'cancelled':
      return { title: cancellationOf(order), detail: `${money(order.open)} returned` }
    case 'sale_placed':
      return { title: 'Offered for sale', detail: contracts }
    case 'sale_filled':
      return {
        title: `Sold for ${money(amount)}`,
        detail: contracts + heldSuffix(held, order.market_type),
      }
    case 'sale_cancelled':
      return { title: 'Sale cancelled', detail: 'The contracts are back in your position.' }
    case 'sale_expired':
      return { title: 'Sale expired', detail: 'The contracts are back in your position.' }
  }
}

function cancellationOf({ cancel_type }: Order): string {
  // Any other cancel type, or none, reads as "Cancelled".
  if (cancel_type === 'closed') return 'The market closed'
  return cancel_type === 'declined' ? 'Declined' : 'Cancelled'
}

const ENDINGS: Record<ReturnType<typeof finalResult>, string> = {
  win: 'Won',
  lose: 'Lost',
  traded: 'Settled after your sale',
  draw: 'No result: all stakes returned',
}

/** Returns the settlement of the order's position or challenge as the last event of its history. */
function settlementOf(world: World, order: BuyOrder, { settled, ...entry }: Entry) {
  // An order on which nothing was spent has no stake in the result, so it gets no settlement even
  // if the entry is settled.
  if (!settled || order.spent === 0) return []
  // Matches by object identity, so `order` must be the same object that the holding refers to, not
  // a copy.
  const challenge = entry.challengeHoldings.find(each => each.order === order)
  // Narrows the entry to a single holding, so that `netResult` and `finalResult` don't mix a
  // challenge with the ordinary position or with other challenges.
  const part = {
    ...entry,
    settled,
    challengeHoldings: [],
    holding: challenge?.holding ?? entry.holding,
  }
  const { gain, fills } = part.holding
  // Several orders can fill one position. The payout then covers them all, and the text says so.
  const isShared = fills.some(({ order_id }) => order_id !== order.order_id)
  const isDraw = settled.result === 'draw'
  // Gains from sales are paid out with the result, except in a draw. With a payout of 1000 and a
  // gain of 150, a win shows 1150, while a draw shows only what `payoutOf` returns.
  const paid = payoutOf(part.holding, settled.result) + (isDraw ? 0 : gain)
  const details = [
    paid > 0 &&
      `${formatMoney(paid, order.market_type)} paid out${isShared ? ' for the whole position' : ''}`,
    isDraw &&
      gain > 0 &&
      `The ${formatMoney(gain, order.market_type)} gained by selling is not paid`,
  ]
  return [
    {
      id: `${order.order_id}-settled`,
      kind: 'settled',
      order_id: order.order_id,
      amount: fromHundredths(netResult(part)),
      title: ENDINGS[finalResult(part)],
      detail: details.filter(Boolean).join(' · ') || undefined,
      at: world.clock.iso(settled.at),
    },
  ]
}
