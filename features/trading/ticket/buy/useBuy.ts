import type { PlaceOrderRequest } from '@quorvex/api'
import { useMoneyGate } from '@quorvex/exchange/gate'
import { centsOf } from '@quorvex/exchange/money'
import { parseOddsToCents } from '@quorvex/exchange/odds'
import { resolveExpiry } from '@quorvex/exchange/orders'
import type { SlipSelection } from '@quorvex/exchange/slip'
import { BALANCES, useActiveBalance, usePlayerSettings } from '@quorvex/frame/player'
import { useState } from 'react'
import { amountOf, lineOf, startingPrice } from '../fields/entries'
import { useDraftPrice } from '../useDraftPrice'
import { useLiveBook } from '../useLiveBook'
import { useTerms } from '../useTerms'
import { limitTerms, marketTerms, orderedHash, returnOf, splitBuy } from './buying'

/** A buy as the player sets it up, and what follows from that. */
export function useBuy(selection: SlipSelection) {
  const { format, entries, opponent, edit } = useTerms(selection, firstTerms(selection))
  const { collarPct } = usePlayerSettings()
  const activeBalance = useActiveBalance()
  // What the player swipes for is what goes out, whatever is chosen elsewhere meanwhile.
  const [fixedBalance, setFixedBalance] = useState<typeof activeBalance>()
  const balance = fixedBalance ?? activeBalance

  const isPractice = balance.marketType === 'FREE'
  const isLimit = entries.type === 'limit' && !isPractice
  const isMarket = !isLimit && !opponent
  const terms = isMarket
    ? marketTerms(selection.price, collarPct)
    : limitTerms(parseOddsToCents(entries.price, format))

  const namesLine = !isMarket && selection.requiresLine === true
  const line = namesLine ? lineOf(entries.line) : undefined
  const hash = orderedHash(selection, line)

  const amount = amountOf(entries.amount)
  const offers = useLiveBook(hash)?.levels
  const split = offers && splitBuy(offers, terms.ceiling, amount)
  const decision = useMoneyGate(amount)
  useDraftPrice(selection, isLimit ? terms.cents : undefined, cents =>
    edit({ type: 'limit', price: startingPrice(cents, format) }),
  )

  const order = (): PlaceOrderRequest => ({
    order_context_hash: hash,
    price: terms.price,
    amount,
    market_type: balance.marketType,
    expire_time: resolveExpiry(entries.expiry, entries.scheduledAt),
    collar_pct: isMarket ? collarPct : 0,
    promo: BALANCES[balance.kind].isPromo,
    h2h_id: opponent?.player_id,
  })

  return {
    entries,
    opponent,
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
    returns: returnOf(amount, terms),
    split: !opponent && (isLimit || selection.liquid) && split?.rests ? split : undefined,
    decision,
    isReady:
      amount > 0 && terms.price > 0 && (!namesLine || line !== undefined) && decision.canSpend,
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
