/**
 * Every write of the app: how it is sent, and what became of it. `useWrite` takes one press for one write.
 * What may be done twice without harm goes out in it with `sendOrFind`, and what players choose as fast as
 * fingers go with `useChoice`. What moves money goes out with `sendOnce`, and lives like this:
 *
 * It is open from the press until its end is certain. Until then it stands in a list on the device, for every
 * tab and the next start. Only the service ends it: its answer, its refusal, or the player's records, which
 * show this very write. Silence proves nothing, so "nothing was spent" is hardly ever said. Who pressed waits
 * for a while, then hears that nobody knows yet and which page will tell; `useOpenWrites` looks on and tells
 * the end, also after a reload or the next sign-in. And while it is open, nothing else about the same (this
 * outcome, this contest, a payment) leaves without asking the player first, nor the next one after it went
 * through late: the player may still go by what they read before. A payment has a key as well: the same one
 * pressed again only asks for its answer.
 */

export type { MoneyWrite, MoneyWriteName, OpenWrite, Trace } from './money/moneyWrite'
export { attend, endWrite } from './money/openWrites'
export { type Press, sendOnce, tellSilence } from './money/sendOnce'
export { tellDone } from './money/tellDone'
export { useLateEnd } from './money/useLateEnd'
export { type MoneyWrites, useOpenWrites } from './money/useOpenWrites'
export { useUnheard } from './money/useUnheard'
export { KeptBack, NothingDone, telling, UnheardAnswer } from './outcomes'
export { sendOrFind } from './sendOrFind'
export { useChoice } from './useChoice'
export { useWrite } from './useWrite'
