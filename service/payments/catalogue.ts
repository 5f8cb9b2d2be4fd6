import { Refusal } from '@quorvex/service/world'
import type { Transfer } from './state'

/** The items that can be ordered: money into the wallet, and money out of it. */
const CATALOGUE = [
  {
    item_id: '901',
    identifier: 'deposit',
    transaction_type: 'debit',
    processing_fee: 0,
    billing_address_required: true,
    location_required: true,
    wallet_allowed: false,
  },
  {
    item_id: '902',
    identifier: 'instant_withdraw',
    transaction_type: 'credit',
    processing_fee: 0,
    // Players can withdraw their money from anywhere.
    location_required: false,
    wallet_allowed: false,
  },
]
export type Item = (typeof CATALOGUE)[number]

export function itemOf({ kind }: Pick<Transfer, 'kind'>): Item {
  return findItem('identifier', kind === 'deposit' ? 'deposit' : 'instant_withdraw')
}

export function findItem(key: 'item_id' | 'identifier', wanted: string): Item {
  const item = CATALOGUE.find(other => other[key] === wanted)
  if (!item) throw new Refusal(404, 'The catalogue has no such item.')
  return item
}
