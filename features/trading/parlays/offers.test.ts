/*
 * Pins down the rounding at the edge of an offer's limit: the suggested maximum must itself be
 * accepted, and typed text must never produce a win from an unusable amount.
 */
import type { ParlayOffer } from '@quorvex/api'
import { maxStakeText, parseStake } from './offers'

const offer = (your_max_stake: number): ParlayOffer => ({
  parlay_id: 1,
  leg_count: 2,
  your_max_stake,
  your_max_win: your_max_stake * 1.5,
})

// 12.349 must round down, since 12.35 would exceed what is left. 0.29 guards against floating
// point: 0.29 * 100 is slightly below 29, so plain flooring would give 0.28.
test.each([
  [12.349, '12.34'],
  [0.29, '0.29'],
  [10, '10'],
])('the maximum stake on an offer with $%d left is "%s"', (left, stake) => {
  expect(maxStakeText(offer(left))).toBe(stake)
  expect(parseStake(offer(left), stake).canRisk).toBe(true)
})

// The limit is 20 plus half a cent of slack, so 20.004 passes and 20.006 doesn't. The full win is
// 30, so a stake of 10 wins 30 * 10 / 20 = 15.
test.each([
  ['10', { amount: 10, toWin: 15, canRisk: true }],
  ['20.004', { amount: 20, canRisk: true }],
  ['20.006', { isTooMuch: true, canRisk: false }],
  ['0.', { amount: 0, toWin: 0, canRisk: false }],
  ['ten', { amount: 0, toWin: 0, canRisk: false }],
  ['-5', { toWin: 0, canRisk: false }],
])('a stake of "%s" on an offer with $20 left results in %j', (typed, expected) => {
  expect(parseStake(offer(20), typed)).toMatchObject(expected)
})
