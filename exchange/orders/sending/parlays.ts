import type { OrderContextHash, PortfolioEntry } from '@quorvex/api'
import { centsOf } from '@quorvex/exchange/money'
import { parlayHash } from '@quorvex/exchange/outcomes'
import { UnheardAnswer } from '@quorvex/frame/writes'
import { findTraces } from './findTraces'
import { isSameAmount, ORDER_WORDS, type OrderKind, type Placed } from './placed'

/** A parlay that the player offers, always for real money. */
export const PARLAY: OrderKind<{ legs: OrderContextHash[]; amount: number }> = {
  name: 'parlay',
  ...ORDER_WORDS,
  noun: 'parlay',
  about: ({ legs }) => [...legs].sort((one, other) => (one < other ? -1 : 1)),
  nothing: 'Your parlay didn’t get through. Nothing was spent.',
  done: 'Your parlay was placed.',
  tracesIn: ({ parlay }) => (parlay ? [parlayHash(parlay.parlay_id)] : []),
  knownIn: books => Object.keys(books.FOR_MONEY),
  traces: ({ legs, amount }, sent) =>
    findTraces(sent, legs, ({ FOR_MONEY }) =>
      Object.values(FOR_MONEY)
        .filter(
          ({ parlay, legs: told = {} }) =>
            parlay !== undefined &&
            isSameAmount(parlay.offer_amt, amount) &&
            parlay.legs === legs.length &&
            legs.every(leg => leg in told),
        )
        .map(entry => ({ name: entry.order_context_hash, answer: placedWith(entry) })),
    ),
}

/** A stake in somebody's parlay. */
export const PARLAY_STAKE: OrderKind<{
  hash: OrderContextHash
  side: 'taker' | 'maker'
  amount: number
}> = {
  name: 'parlay stake',
  ...ORDER_WORDS,
  noun: 'stake',
  about: ({ hash, side }) => [hash, side],
  nothing: 'Your stake didn’t get through. Nothing was spent.',
  done: 'Parlay filled',
  tracesIn: ({ portfolio_entry }) => stakesIn(portfolio_entry).slice(-1),
  knownIn: (books, { hash }) => stakesIn(books.FOR_MONEY[hash] ?? books.FREE[hash]),
  // A stake fills at once, so the history keeps it: no leg needs to be asked.
  traces: ({ hash, side, amount }, sent) =>
    findTraces(sent, [], ({ FOR_MONEY, FREE }) => {
      const entry = FOR_MONEY[hash] ?? FREE[hash]
      if (!entry) return []
      const own = stakesIn(entry).filter(name => name.startsWith(stakeName(hash, side, amount)))
      // It may be a part of their sum.
      if (own.length === 0 && entry.settled_at) throw new UnheardAnswer(ORDER_WORDS.unclear)
      return own.map(name => ({ name, answer: placedWith(entry) }))
    }),
}

/** Stakes have no ids in the books. Counting those that are alike tells them apart. */
function stakesIn(entry: PortfolioEntry | null | undefined): string[] {
  const { order_context_hash: hash = '', invested, parlay } = entry ?? {}
  // The history tells their sum alone.
  const sum = invested && parlay?.offer_side && { stake: invested, side: parlay.offer_side }
  const { parlay_positions = sum ? [sum] : [] } = entry ?? {}
  const names = parlay_positions.map(({ stake, side }) => stakeName(hash, side, stake))
  return names.map(
    (name, place) => name + names.slice(0, place).filter(other => other === name).length,
  )
}

function stakeName(hash: OrderContextHash, side: string, amount: number): string {
  return `${hash} ${side} ${centsOf(amount)} `
}

function placedWith(entry: PortfolioEntry): Placed {
  return { parlay: entry.parlay, portfolio_entry: entry }
}
