import {
  cents,
  flag,
  type Input,
  number,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { entryRecord } from '../records/portfolio'
import type { MarketType, Order } from '../state'
import { challenge } from './challenges'
import { findEntry } from './holdings'
import type { Check } from './lawful'
import { publish } from './news'
import { type Buy, buy, type Sale, sell } from './orders'
import { buyForPractice } from './practice'

/** Places the buy that the app sends: into the book, to one opponent, or for practice. */
export function placeOrder(world: World, player_id: string, body: Input, check: Check = () => {}) {
  const wanted: Buy = {
    ...termsFrom(body),
    // Half a cent of collar reaches no further price.
    collar: Math.floor((optionalNumber(body, 'collar_pct') ?? 0) * 100 + 1e-6),
    promo: flag(body, 'promo'),
  }
  const opponent = body.h2h_id ? String(body.h2h_id) : undefined
  return placed(world, player_id, wanted, () => {
    check(wanted.market_type)
    if (opponent) return challenge(world, player_id, wanted, opponent)
    const place = wanted.market_type === 'FREE' ? buyForPractice : buy
    return place(world, player_id, wanted)
  })
}

/** Sells what the app sends. */
export function sellOrder(world: World, player_id: string, body: Input, check: Check = () => {}) {
  const wanted: Sale = termsFrom(body)
  return placed(world, player_id, wanted, () => {
    check(wanted.market_type)
    return sell(world, player_id, wanted)
  })
}

function termsFrom(body: Input) {
  const expire_time = optionalText(body, 'expire_time')
  const expires_at = expire_time === undefined ? undefined : Date.parse(expire_time)
  if (Number.isNaN(expires_at)) throw new Refusal(400, '"expire_time" must be a time')
  return {
    key: text(body, 'order_context_hash'),
    // To a thousandth of a cent: 0.07 × 100 is not quite 7, and 7.5 must stay what it is.
    price: Math.round(number(body, 'price') * 100_000) / 1_000,
    stake: cents(body, 'amount'),
    market_type: marketTypeFrom(body),
    expires_at,
  }
}

/** Real money unless practice is asked for. */
export function marketTypeFrom(body: Input): MarketType {
  return body.market_type === 'FREE' ? 'FREE' : 'FOR_MONEY'
}

/**
 * A refused order is a successful answer that says why: so the app tells a no from a call that went
 * wrong.
 */
function placed(world: World, player_id: string, { key, market_type }: Sale, place: () => Order) {
  try {
    const { order_id } = publish(world, place)
    const entry = findEntry(world, player_id, market_type, key)
    return {
      placement_status: 'placed',
      order_context_hash: key,
      portfolio_entry: entry ? entryRecord(world, entry) : null,
      order_context: { order_ids: [order_id] },
    }
  } catch (error) {
    if (!(error instanceof Refusal)) throw error
    return { placement_status: 'failed', error: error.message }
  }
}
