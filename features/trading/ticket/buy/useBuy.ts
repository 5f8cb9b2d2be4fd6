/*
 * Turns what the player has entered on a buy ticket into an order. The balance decides whether
 * this is practice, which overrides a chosen limit; the order type then picks the price terms, the
 * line picks the outcome, and the live offers for that outcome give the split and the return.
 * These results are derived again on each render, while the locked payment is kept as state.
 * Callers should check isReady before they call order, which returns undefined without an
 * approval.
 */
import { useIsClosed } from '@quorvex/exchange/board'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { priceInCents } from '@quorvex/exchange/money'
import { parseOddsToCents } from '@quorvex/exchange/odds'
import { type Buy, resolveExpiry } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { useActiveBalance, usePlayerSettings } from '@quorvex/frame/player'
import { useState } from 'react'
import { amountOrZero, initialPriceText, parseLine } from '../fields/entries'
import { useDraftPrice } from '../useDraftPrice'
import { useLiveOrderBook } from '../useLiveOrderBook'
import { useTicketEntries } from '../useTicketEntries'
import { expectedReturn, hashAtLine, limitTerms, marketTerms, splitBuy } from './buying'

/** The state of a buy ticket: what the player has entered, and the order that results from it. */
export function useBuy(selection: SlipSelection) {
  const { format, entries, opponent, edit } = useTicketEntries(selection, initialEntries(selection))
  const { collarPct } = usePlayerSettings()
  const activeBalance = useActiveBalance()
  const amount = amountOrZero(entries.amount)
  const isClosed = useIsClosed(selection.order_context_hash)
  const decision = useMoneyGate(amount, { isClosed })
  const payment = { balance: activeBalance, approval: decision.approval }
  // While the player swipes to confirm, the balance can't change, even if another one is selected elsewhere.
  const [lockedPayment, setLockedPayment] = useState<typeof payment>()
  // Balance and approval are locked as a pair from the same render. isPractice derives from the
  // locked balance too, so a switch of balance can't turn a limit order into a market order during
  // the swipe.
  const { balance, approval } = lockedPayment ?? payment

  const isPractice = balance.marketType === 'FREE'
  const isLimit = entries.type === 'limit' && !isPractice
  // A challenge isn't a market order: like a limit order, it uses the price that the player
  // entered and sends no collar.
  const isMarket = !isLimit && !opponent
  const terms = isMarket
    ? marketTerms(selection.price, collarPct)
    : limitTerms(parseOddsToCents(entries.price, format))

  const namesLine = !isMarket && selection.requiresLine === true
  const line = namesLine ? parseLine(entries.line) : undefined
  // Without a usable line, hashAtLine falls back to the tapped outcome. That is why bookHash and
  // isReady both require a line when namesLine is set.
  const hash = hashAtLine(selection, line)

  const offers = useLiveOrderBook(hash)?.levels
  const split = offers && splitBuy(offers, terms.ceiling, amount)
  useDraftPrice(selection, isLimit ? terms.cents : undefined, cents =>
    edit({ type: 'limit', price: initialPriceText(cents, format) }),
  )

  // The expiry is resolved when this is called, not while the ticket renders.
  const order = (): Buy | undefined =>
    approval && {
      order_context_hash: hash,
      price: terms.price,
      amount,
      expire_time: resolveExpiry(entries.expiry, entries.scheduledAt),
      collar_pct: isMarket ? collarPct : 0,
      h2h_id: opponent?.player_id,
      approval,
    }

  return {
    entries,
    opponent,
    edit,
    format,
    collarPct,
    balanceKind: balance.kind,
    lockBalance: (isLocked: boolean) => setLockedPayment(isLocked ? payment : undefined),
    isPractice,
    isLimit,
    isMarket,
    terms,
    namesLine,
    line,
    /** The order book from which the player can pick a limit price. */
    bookHash: isLimit && !opponent && (!namesLine || line !== undefined) ? hash : undefined,
    amount,
    returns: expectedReturn(amount, terms, opponent ? [] : offers),
    split: !opponent && (isLimit || selection.liquid) && split?.rests ? split : undefined,
    decision,
    isReady:
      amount > 0 && terms.price > 0 && (!namesLine || line !== undefined) && decision.canSpend,
    order,
  }
}

function initialEntries({ price, line, takeAmount = 0, intent, liquid }: SlipSelection) {
  // A market that isn't liquid starts with a limit order whatever the intent. Below, a takeAmount
  // of 12.7 becomes "12", and 0.6 leaves the amount empty.
  const type: 'market' | 'limit' = intent === 'limit' || !liquid ? 'limit' : 'market'
  return {
    type,
    cents: priceInCents(price),
    line: line === undefined ? '' : String(line),
    // After a tap on an order book price, propose the whole dollars offered there.
    amount: takeAmount >= 1 ? String(Math.trunc(takeAmount)) : '',
  }
}
