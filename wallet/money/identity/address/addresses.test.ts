/*
 * Checks which address `billingAddressOf` picks from a list and how `parseAddress` turns a place
 * into form fields. Both are pure functions, so tables of inputs and expected results are enough.
 */
import type { PlayerAddress } from '@quorvex/api'
import { billingAddressOf } from './addresses'
import { parseAddress } from './useAddressFromLocation'

/**
 * Without a status, the field is undefined, which `billingAddressOf` treats as active. The hour
 * sets which address is newer.
 */
const address = (id: string, type: string, status?: string, hour = 10) =>
  ({
    player_address_id: id,
    type,
    status,
    create_datetime: `2026-09-01T${hour}:00:00Z`,
  }) as PlayerAddress

// In the second list, address 2 wins with hour 12 over 11; address 4 is newer still, but inactive.
test.each([
  ['the billing one, even without a status', [address('1', 'home'), address('2', 'billing')], '2'],
  [
    'the latest active one, wherever it is in the list',
    [
      address('1', 'billing'),
      address('2', 'billing', 'active', 12),
      address('3', 'billing', 'active', 11),
      address('4', 'billing', 'inactive', 13),
    ],
    '2',
  ],
  [
    'the first address if there is no active billing address',
    [address('1', 'home'), address('2', 'billing', 'inactive')],
    '1',
  ],
  ['undefined if the player has no addresses', [], undefined],
])('the billing address is %s', (_promise, addresses, id) => {
  expect(billingAddressOf(addresses)?.player_address_id).toBe(id)
})

// Covers the fallbacks too: a name replaces a missing street, and a subregion a missing city. Guam
// leaves the state empty, and a state alone gives undefined.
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
])('the location %j fills in the fields that it has', (place, found) => {
  expect(parseAddress(place)).toEqual(found)
})
