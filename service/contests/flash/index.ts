/*
 * Combines the market, payout, record and route functions into the object that describes flash
 * markets to the contest core. Stakes go into the pool while entries are open. After that,
 * `resolve` leads either to `payOut` by way of `grade`, or to a cancellation, where
 * `recordRefunds` marks the stakes as returned.
 */
import { Refusal } from '@quorvex/service/world'
import type { ContestKind } from '../core/engagement'
import { callOff, create, marketOf, recordRefunds, refundSmallPool, resolve } from './market'
import { payOut, standings } from './payouts'
import { detail, record } from './records'
import { routes } from './routes'
import { seed } from './seeds'

/**
 * Players stake on the outcomes of one question. All stakes form a pool, which goes to
 * those who picked the right outcome.
 */
export const flash: ContestKind = {
  type: 'flash',
  create,
  detail,
  standings,
  scoreLabel: () => 'Net',
  record,
  needsNoJoining: true,
  payoutsIncludeStakes: true,
  onLeave: () => {
    throw new Refusal(409, 'A stake in a flash market stays in its pool.')
  },
  onLock: refundSmallPool,
  onCancel: (_world, engagement) => recordRefunds(engagement),
  // `payOut` finishes the contest itself, so there is no result to hand back.
  grade: (world, engagement) => {
    payOut(world, engagement)
    return undefined
  },
  routes: { markets: routes },
  exampleFields: () => ({
    title: 'What comes next?',
    outcomes: ['Touchdown', 'Field goal', 'Neither'],
  }),
  moves: {
    resolve: (world, engagement, { outcome }) => {
      const { outcomes } = marketOf(engagement)
      // If two outcomes share a label, the first one wins.
      const winner = outcomes.find(({ label }) => label === outcome)
      resolve(world, engagement, winner?.outcome_id ?? '')
    },
    void: (world, engagement, { reason }) => callOff(world, engagement, String(reason)),
  },
  seed,
}
