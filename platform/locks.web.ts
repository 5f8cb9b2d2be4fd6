import { localLocks } from './localLocks'
import { pause } from './pause'

/** A page that isn't served safely has none: there each tab is on its own. */
const shared = 'locks' in navigator ? (navigator.locks as LockManager | undefined) : undefined

const BEGIN_AGAIN_MS = 100

/** What only one tab of the app may do at a time. A tab that is closed lets go. */
export const locks: typeof localLocks = shared
  ? {
      inTurn: (name, work) =>
        begun(
          start => shared.request(name, () => start(work)),
          () => localLocks.inTurn(name, work),
        ),
      ifFree: (name, work) =>
        begun(
          start =>
            shared.request(name, { ifAvailable: true }, lock =>
              start(async () => {
                if (lock) await work()
              }),
            ),
          () => localLocks.ifFree(name, work),
        ),
    }
  : localLocks

type Start = <Result>(work: () => Promise<Result>) => Promise<Result>

/**
 * While the page opens another window, browsers call nothing back, and fail the request instead: a moment
 * later it works. Where a browser lets the page keep nothing, it never does: the tab is on its own then, too.
 */
async function begun<Result>(
  request: (start: Start) => Promise<Result>,
  alone: () => Promise<Result>,
): Promise<Result> {
  let hasBegun = false
  const start: Start = work => {
    hasBegun = true
    return work()
  }
  const unlessBegun = (failure: unknown) => {
    if (hasBegun) throw failure
  }
  const first = await request(start).then(result => ({ result }), unlessBegun)
  if (first) return first.result
  await pause(BEGIN_AGAIN_MS)
  const second = await request(start).then(result => ({ result }), unlessBegun)
  return second ? second.result : alone()
}
