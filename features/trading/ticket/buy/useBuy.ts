import type { PlaceOrderRequest } from '@quorvex/api'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { centsOf } from '@quorvex/exchange/money'
import { parseOddsToCents } from '@quorvex/exchange/odds'
import { defaultExpiryFor, isTooLate, resolveExpiry } from '@quorvex/exchange/orders'
import type { ChallengeTarget, SlipSelection } from '@quorvex/exchange/slip'
import { useNow } from '@quorvex/frame/dates'
import { BALANCES, useActiveBalance, usePlayerSettings } from '@quorvex/frame/player'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { useState } from 'react'
import { amountOf, lineOf, startingPrice } from '../fields/entries'
import { useDraftPrice } from '../useDraftPrice'
import { useLiveBook } from '../useLiveBook'
import { useTerms } from '../useTerms'
import { useTradedContest } from '../useTradedContest'
import { limitTerms, marketTerms, orderedHash, returnOf, splitBuy } from './buying'

/** A buy as the player sets it up, and what follows from that. */
export function useBuy(selection: SlipSelection, opponent: ChallengeTarget | undefined) {
  const { format, entries, edit } = useTerms(selection, firstTerms(selection))
  const { collarPct } = usePlayerSettings()
  const activeBalance = useActiveBalance()
  // What the player swipes for is what goes out, whatever is chosen elsewhere meanwhile.
  const [fixedBalance, setFixedBalance] = useState<typeof activeBalance>()
  const balance = fixedBalance ?? activeBalance

  const isPractice = balance.marketType === 'FREE'
  const isLimit = entries.type === 'limit' && !isPractice
  const isMarket = !isLimit && !opponent
  const terms = isMarket
    ? // Where nobody offers, the tapped price is only what the other side's implies.
      marketTerms(isPractice && !selection.liquid ? 0 : selection.price, collarPct)
    : limitTerms(parseOddsToCents(entries.price, format))

  const namesLine = entries.type === 'limit' && !isMarket && selection.requiresLine === true
  const line = namesLine ? lineOf(entries.line) : undefined
  const hash = orderedHash(selection, line)

  const amount = amountOf(entries.amount)
  const offers = useLiveBook(hash)?.levels
  const split = offers && splitBuy(offers, terms.ceiling, amount)
  // Practice coins never wait: the order fills at once or not at all.
  const isTooMuch = isPractice && isMarket && terms.price > 0 && Boolean(split?.rests)
  const decision = useMoneyGate(amount)
  useDraftPrice(selection.order_context_hash, {
    // At another line than the ladder's it has no place there.
    cents: isLimit && hash === selection.order_context_hash ? terms.cents : undefined,
    onPick: cents => edit({ type: 'limit', price: startingPrice(cents, format) }),
  })

  // Practice coins never wait, so there is nothing to choose.
  const waits = !isPractice || opponent !== undefined
  const { isClosed, scheduledAt } = useTradedContest(selection)
  const now = new Date(useNow(scheduledAt))
  const expiry = waits ? entries.expiry : defaultExpiryFor(scheduledAt, now)
  const isLate = !isClosed && waits && isTooLate(expiry, scheduledAt, now)

  const order = (): PlaceOrderRequest => ({
    order_context_hash: hash,
    price: terms.price,
    amount,
    market_type: balance.marketType,
    expire_time: resolveExpiry(expiry, scheduledAt, serviceTime()),
    collar_pct: isMarket ? collarPct : 0,
    promo: BALANCES[balance.kind].isPromo,
    h2h_id: opponent?.player_id,
  })

  return {
    entries,
    edit,
    format,
    collarPct,
    balanceKind: balance.kind,
    fixBalance: (isFixed: boolean) => setFixedBalance(isFixed ? activeBalance : undefined),
    isPractice,
    isLimit,
    isMarket,
    terms,
    namesLine,
    line,
    amount,
    /** What a buy can take at its price; in practice, up to its ceiling. */
    available: offers
      ? splitBuy(offers, isPractice ? terms.ceiling : terms.price, 0).offered
      : selection.available,
    isTooMuch,
    waits,
    // A challenge meets no offers.
    returns: returnOf(amount, terms, opponent ? [] : offers),
    split:
      !isClosed && !opponent && !isPractice && (isLimit || selection.liquid) && split?.rests
        ? split
        : undefined,
    decision,
    isClosed,
    isLate,
    scheduledAt,
    isReady:
      !isClosed &&
      amount > 0 &&
      terms.price > 0 &&
      !isTooMuch &&
      !isLate &&
      (!namesLine || line !== undefined) &&
      decision.canSpend,
    order,
  }
}

function firstTerms({ price, line, takeAmount = 0, intent, liquid }: SlipSelection) {
  const type: 'market' | 'limit' = intent === 'limit' || !liquid ? 'limit' : 'market'
  return {
    type,
    cents: centsOf(price),
    line: line === undefined ? '' : String(line),
    // Of what waits at a picked price, the whole dollars.
    amount: takeAmount >= 1 ? String(Math.trunc(takeAmount)) : '',
  }
}
