/**
 * Every write of the app: how it is sent, and what became of it. `useWrite` takes one press for one write.
 * What moves money goes out in it with `sendOnce`. What may be done twice without harm, but whose answer can be
 * found in the records, goes out with `sendOrFind`.
 */

export type { MoneyWrite, MoneyWriteName, Trace } from './moneyWrite'
export { forgetOpenWrites, forgetOthersOpenWrites } from './openWrites'
export { KeptBack, UnheardAnswer } from './outcomes'
export { sendOnce } from './sendOnce'
export { sendOrFind } from './sendOrFind'
export { useWrite } from './useWrite'
