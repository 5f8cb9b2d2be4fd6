import type { PlayerAddress } from '@quorvex/api'
import { billingAddressOf } from './addresses'
import { addressOf } from './useAddressFromLocation'

const address = (id: string, type: string, status?: string, hour = 10) =>
  ({
    player_address_id: id,
    type,
    status,
    create_datetime: `2026-09-01T${hour}:00:00Z`,
  }) as PlayerAddress

test.each([
  ['a billing address without a status', [address('1', 'home'), address('2', 'billing')], '2'],
  [
    'the latest of them, wherever it is listed',
    [
      address('1', 'billing'),
      address('2', 'billing', 'active', 12),
      address('3', 'billing', 'active', 11),
      address('4', 'billing', 'inactive', 13),
    ],
    '2',
  ],
  ['else the first', [address('1', 'home'), address('2', 'billing', 'inactive')], '1'],
  ['else none', [], undefined],
])('a bill goes to %s', (_promise, addresses, id) => {
  expect(billingAddressOf(addresses)?.player_address_id).toBe(id)
})

test.each([
  [
    { streetNumber: '1', street: 'Pier Road', city: 'Albany', region: 'New York', postalCode: '1' },
    { street: '1 Pier Road', city: 'Albany', state: 'NY', zip: '1' },
  ],
  [
    { name: 'Old Mill ', subregion: 'Essex County', region: 'Guam' },
    { street: 'Old Mill', city: 'Essex County', state: '', zip: '' },
  ],
  [{ region: 'Texas' }, undefined],
])('%j is filled in as far as it goes', (place, found) => {
  expect(addressOf(place)).toEqual(found)
})
