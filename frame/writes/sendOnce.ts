import { UnansweredError, watchSession } from '@quorvex/api'
import { isOffline } from '@quorvex/platform/network'
import { randomId } from '@quorvex/platform/randomId'
import { mayBeDone, telling } from './fate'
import { type Likeness, lookFor, markLeaving, searchUnderWay } from './lookFor'
import { NothingDone } from './outcomes'
import { claimTraces, keepWrite } from './sharedMemory'

export type OnceWrite<Trail, Answer> = Likeness<Trail, Answer> & {
  /** The traces that looked like it before; absent when nobody had read them. */
  known: string[] | undefined
  send: () => Promise<Answer>
  /** From now on nobody knows whether it is done, until this ends. */
  onLost?: () => void
  /** Pressed twice it is meant twice: an earlier one that looks the same is another. */
  isAnother?: boolean
}

/**
 * Sends a write once. Should its answer get lost, this ends only when the records tell what became of it:
 * well when it was done, with `NothingDone` when nothing was. Until then, trying the same again looks for
 * the first one rather than send another.
 */
export async function sendOnce<Trail, Answer>(write: OnceWrite<Trail, Answer>): Promise<Answer> {
  const { known, isAnother = false, onLost } = write
  const earlier = isAnother ? undefined : searchUnderWay(write)
  if (earlier !== undefined) {
    onLost?.()
    const late = await earlier.then(answer => ({ answer }), unlessNothing)
    if (late) return late.answer
  }

  const stillLasts = watchSession()
  const leftAt = Date.now()
  const settle = keep(write, leftAt)
  const hasArrived = markLeaving(write)
  const attempt = await attemptOf(write, leftAt)
  hasArrived()

  if (attempt.is === 'unknown') {
    onLost?.()
    // Signed out meanwhile, the player hears of it after signing in again.
    return lookFor(write, { known, leftAt: attempt.leftAt }).finally(() => settle(stillLasts()))
  }
  settle(true)
  if (attempt.is === 'refused') throw attempt.failure
  claimTraces(write.playerId, write.kind.tracesIn?.(attempt.answer))
  return attempt.answer
}

type Attempt<Answer> =
  | { is: 'done'; answer: Answer }
  | { is: 'refused'; failure: unknown }
  | { is: 'unknown'; leftAt: number }

async function attemptOf<Trail, Answer>(
  { send }: OnceWrite<Trail, Answer>,
  leftAt: number,
): Promise<Attempt<Answer>> {
  const wasOffline = isOffline()
  try {
    return { is: 'done', answer: telling(await send()) }
  } catch (failure) {
    if (!mayBeDone(failure)) return { is: 'refused', failure }
    const hasNotLeft =
      failure instanceof UnansweredError && (await wasOffline) && (await isOffline())
    if (hasNotLeft) return { is: 'refused', failure: new NothingDone(OFFLINE) }
    return { is: 'unknown', leftAt: failure.leftAt ?? leftAt }
  }
}

const OFFLINE = 'You’re offline, so nothing was sent. Try again once you’re connected.'

function unlessNothing(failure: unknown): undefined {
  if (!(failure instanceof NothingDone)) throw failure
}

function keep<Trail, Answer>(
  { kind, trail, known, playerId }: OnceWrite<Trail, Answer>,
  leftAt: number,
): (isTold: boolean) => void {
  if (kind.done === undefined || playerId === undefined) return () => undefined
  return keepWrite({ id: randomId(), playerId, kind: kind.name, trail, known, leftAt })
}
