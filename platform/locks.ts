import { localLocks } from './localLocks'

/** What only one running app on this device may do at a time. A phone runs one. */
export const locks = localLocks
