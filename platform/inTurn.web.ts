import { pause } from './pause'

/** A page that isn't served safely has none: there each tab is on its own. */
const shared = 'locks' in navigator ? (navigator.locks as LockManager | undefined) : undefined

const BEGIN_AGAIN_MS = 100

/** Runs the works of a name one after the other, in all tabs of the app. A tab that is closed lets go. */
export async function inTurn<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  // While the page opens another window, browsers fail the request: a moment later it works. Where a browser
  // lets the page keep nothing, it never does.
  for (const wait of [BEGIN_AGAIN_MS, 0]) {
    let hasBegun = false
    const begin = () => {
      hasBegun = true
      return work()
    }
    try {
      if (shared) return await shared.request(name, begin)
    } catch (failure) {
      if (hasBegun) throw failure
      await pause(wait)
    }
  }
  return work()
}
