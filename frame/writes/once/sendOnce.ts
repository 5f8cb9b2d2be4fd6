import { serviceTime, UnansweredError, watchSession } from '@quorvex/api'
import { isOffline } from '@quorvex/platform/network'
import { randomId } from '@quorvex/platform/randomId'
import { mayBeDone, NothingDone, telling, UnheardAnswer } from '../outcomes'
import type { Sent } from './fate'
import {
  claimTraces,
  type Likeness,
  lookFor,
  markLeaving,
  searchUnderWay,
  unheardTwin,
} from './lookFor'
import { keepWrite } from './sharedMemory'

export type OnceWrite<Trail, Answer> = Likeness<Trail, Answer> & {
  /** The traces that looked like it before; absent when nobody had read them. */
  known: string[] | undefined
  send: () => Promise<Answer>
  /** Its answer got lost, and nobody knows yet whether it is done. */
  onLost?: () => void
  /** Pressed twice it is meant twice: an earlier one that looks the same is another. */
  isAnother?: boolean
  /**
   * Hears what became of it after this has given up waiting, unless somebody waits for it anew. Without it,
   * this waits for as long as it takes: that is for screens which say so, and can be left.
   */
  onLate?: (failure?: unknown) => void
}

/**
 * Sends a write once. Should its answer get lost, this ends when the records tell what became of it: well
 * when it was done, with `NothingDone` when nothing was, and with `UnheardAnswer` when that takes too long.
 * Until it is known, trying the same again looks for the first one rather than send another.
 */
export async function sendOnce<Trail, Answer>(write: OnceWrite<Trail, Answer>): Promise<Answer> {
  const { known, isAnother = false } = write
  const twin = isAnother ? undefined : await unheardTwin(write)
  const earlier = isAnother ? undefined : (searchUnderWay(write) ?? (twin && lookFor(write, twin)))
  if (earlier !== undefined) {
    const late = await waitFor(earlier, write).then(answer => ({ answer }), unlessNothing)
    if (late) return late.answer
  }

  const stillLasts = watchSession()
  const sent = { id: randomId(), known, leftAt: Date.now(), leftAtThere: serviceTime().getTime() }
  const settle = keep(write, sent)
  const hasArrived = markLeaving(write)
  const attempt = await attemptOf(write, sent.leftAt)

  if (attempt.is === 'done') {
    settle(true)
    const names = write.kind.tracesIn?.(attempt.answer)
    void claimTraces(write, sent, names).finally(hasArrived)
    return attempt.answer
  }
  hasArrived()
  if (attempt.is === 'refused') {
    settle(true)
    throw attempt.failure
  }
  const search = lookFor(write, { ...sent, leftAt: attempt.leftAt })
  // Signed out meanwhile, the player hears of it after signing in again.
  const isTold = () => settle(stillLasts())
  void search.then(isTold, isTold)
  return waitFor(search, write)
}

/** What is found by then was never lost to the player. */
const SOON_MS = 1_000
const LONGEST_WAIT_MS = 15_000

/** Who waits for a search now, or did last. */
const waiting = new WeakMap<Promise<unknown>, object>()

function waitFor<Trail, Answer>(
  search: Promise<Answer>,
  { kind, onLost, onLate }: OnceWrite<Trail, Answer>,
): Promise<Answer> {
  const self = {}
  waiting.set(search, self)
  const timers = [setTimeout(() => onLost?.(), SOON_MS)]
  const patience = new Promise<never>((_resolve, reject) => {
    if (!onLate) return
    const tell = (failure?: unknown) => {
      if (waiting.get(search) === self) onLate(failure)
    }
    const giveUp = () => {
      reject(new UnheardAnswer(kind.unclear))
      search.then(() => tell(), tell)
    }
    timers.push(setTimeout(giveUp, LONGEST_WAIT_MS))
  })
  return Promise.race([search, patience]).finally(() => timers.forEach(clearTimeout))
}

type Attempt<Answer> =
  | { is: 'done'; answer: Answer }
  | { is: 'refused'; failure: unknown }
  | { is: 'unknown'; leftAt: number }

async function attemptOf<Trail, Answer>(
  { kind, send }: OnceWrite<Trail, Answer>,
  leftAt: number,
): Promise<Attempt<Answer>> {
  const wasOffline = isOffline()
  try {
    const answer = await send()
    return { is: 'done', answer: kind.tellsNothing ? answer : telling(answer) }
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
  { kind, trail, playerId }: OnceWrite<Trail, Answer>,
  sent: Sent,
): (isTold: boolean) => void {
  if (kind.done === undefined || playerId === undefined) return () => undefined
  return keepWrite({ playerId, kind: kind.name, trail, ...sent })
}
