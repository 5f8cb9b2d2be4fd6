/*
 * Checks that a gain is payout minus cost and never falls below zero.
 */
import { gainOf } from './gain'

test.each([
  ['$20 at 40¢', 50, 20, 30],
  ['a sale has left more cost than it can pay', 5, 8, 0],
  ['nothing held', undefined, undefined, 0],
])('%s', (_bet, payout, cost, gain) => expect(gainOf(payout, cost)).toBe(gain))
