/*
 * Checks the rounding and the wording together: 0.9999 rounds to 1 and takes the singular.
 */
import { formatContracts } from './contracts'

test.each([
  [0, '0 contracts'],
  [0.31, '0.31 contracts'],
  [0.6, '0.60 contracts'],
  [0.9999, '1 contract'],
  [12.4, '12 contracts'],
])('%d contracts are shown as "%s"', (contracts, text) => {
  expect(formatContracts(contracts)).toBe(text)
})
