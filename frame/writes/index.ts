/**
 * Every write of the app: how it is sent, and what became of it. `useWrite` takes one press for one write.
 * In it, what counts each time it is done goes out with `useSendOnce`, and what may be done twice without
 * harm with `sendOrFind`. What players choose as fast as fingers go is sent by `useChoice`.
 */

export type { Trace } from './once/fate'
export type { WriteKind } from './once/lookFor'
export { sendOnce } from './once/sendOnce'
export { keepWrite, unheardWrites } from './once/sharedMemory'
export { tellOfSearch, useSendOnce } from './once/useSendOnce'
export { useWritesLeftBehind } from './once/useWritesLeftBehind'
export { NothingDone, telling, UnheardAnswer } from './outcomes'
export { sendOrFind } from './sendOrFind'
export { useChoice } from './useChoice'
export { useWrite } from './useWrite'
