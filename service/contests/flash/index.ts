import { Refusal } from '@quorvex/service/world'
import type { Kind } from '../core/engagement'
import { callOff, checkPool, create, giveBack, marketOf, resolve } from './market'
import { payOut, standings } from './payouts'
import { detail, record } from './records'
import { routes } from './routes'
import { seed } from './seeds'

/**
 * Players stake on the outcomes of one question. All stakes form a pool, which goes to
 * those who picked the right outcome.
 */
export const flash: Kind = {
  type: 'flash',
  create,
  detail,
  standings,
  scoreLabel: () => 'Net',
  record,
  joinless: true,
  returnsStakes: true,
  onLeave: () => {
    throw new Refusal(409, 'A stake in a flash market stays in its pool.')
  },
  onLock: checkPool,
  onCancel: (_world, engagement) => giveBack(engagement),
  grade: (world, engagement) => {
    payOut(world, engagement)
    return undefined
  },
  routes: { markets: routes },
  example: () => ({ title: 'What comes next?', outcomes: ['Touchdown', 'Field goal', 'Neither'] }),
  moves: {
    resolve: (world, engagement, { outcome }) => {
      const { outcomes } = marketOf(engagement)
      const winner = outcomes.find(({ label }) => label === outcome)
      resolve(world, engagement, winner?.outcome_id ?? '')
    },
    void: (world, engagement, { reason }) => callOff(world, engagement, String(reason)),
  },
  seed,
}
