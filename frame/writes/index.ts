/**
 * Every write of the app: how it is sent, and what became of it. What counts each time it is done goes out
 * with `useSendOnce`; what may be done twice without harm, with `sendOrFind`; what players choose as fast as
 * fingers go, with `useChoice`.
 */

export type { Trace } from './fate'
export { telling } from './fate'
export type { WriteKind } from './lookFor'
export { NothingDone, UnheardAnswer } from './outcomes'
export { sendOnce } from './sendOnce'
export { sendOrFind } from './sendOrFind'
export { keepWrite, unheardTrails } from './sharedMemory'
export { useChoice } from './useChoice'
export { tellOfSearch, useSendOnce } from './useSendOnce'
export { useWrite } from './useWrite'
export { useWritesLeftBehind } from './useWritesLeftBehind'
