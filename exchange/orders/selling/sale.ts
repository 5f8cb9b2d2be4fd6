import { getOrderActivity } from '@quorvex/api'
import { readBooks } from '@quorvex/exchange/books'
import { buysIn } from '../buying/buy'
import { type OrderKind, type OutcomeTrail, orderTrace } from '../sending/placed'

/** A sale that has filled is in no book any more: the story of what it sold tells of it. */
export const SALE: OrderKind<OutcomeTrail> = {
  name: 'sale',
  noun: 'sale',
  shownIn: 'in your portfolio',
  // Each is dated.
  known: () => [],
  find: async ({ hash, unit }) => {
    const entry = (await readBooks())[unit][hash]
    const [purchase] = entry ? buysIn(entry) : []
    if (!entry || purchase === undefined) return []
    const { activity = [] } = await getOrderActivity(purchase)
    return activity
      .filter(({ kind }) => kind === 'sale_placed')
      .flatMap(({ order_id, at }) =>
        order_id === undefined ? [] : { ...orderTrace(entry, order_id), at },
      )
  },
}
