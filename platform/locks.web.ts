import { localLocks } from './localLocks'

/** A page that isn't served safely has none: there each tab is on its own. */
const shared = 'locks' in navigator ? (navigator.locks as LockManager | undefined) : undefined

/** What only one tab of the app may do at a time. A tab that is closed lets go. */
export const locks: typeof localLocks = shared
  ? {
      inTurn: (name, work) => shared.request(name, work),
      ifFree: async (name, work) => {
        await shared.request(name, { ifAvailable: true }, async lock => {
          if (lock) await work()
        })
      },
    }
  : localLocks
