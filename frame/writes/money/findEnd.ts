import { ApiError, LONGEST_CALL_MS, watchSession } from '@quorvex/api'
import { pause } from '@quorvex/platform/pause'
import { hashKey } from '@tanstack/react-query'
import { NothingDone, UnheardAnswer } from '../outcomes'
import type { MoneyWrite, OpenWrite, Trace } from './moneyWrite'
import { changeOpenWrites, close, closeDone } from './openWrites'

/** Nobody knows the service's clock better than that. */
const CLOCK_SLACK_MS = 60_000

/** The records tell of a write a little later than its answer does. */
const TOLD_LATER_MS = 10_000

type Finding<Answer> = { is: 'done'; trace: Trace<Answer> } | { is: 'nothing' | 'open' }

/** What became of a write, by the records as they were read at `readAt`. */
export function findingOf<Answer>(
  { known, leftAtThere, failedAt }: OpenWrite,
  traces: Trace<Answer>[],
  readAt: number,
  /** How many that look the same are still to be answered, and then name their own. */
  sending = 0,
): Finding<Answer> {
  const others = traces.filter(({ name }) => name === undefined || !known?.includes(name))
  const own =
    others.find(({ name }) => name === undefined) ??
    others.filter(
      ({ at = leftAtThere }) => known !== undefined && at > leftAtThere - CLOCK_SLACK_MS,
    )[sending]
  if (own) return { is: 'done', trace: own }
  const isOver = failedAt !== undefined && readAt - failedAt > TOLD_LATER_MS
  return { is: isOver && others.length === 0 ? 'nothing' : 'open' }
}

const SHORTEST_PAUSE_MS = 1_000

/**
 * Looks for an open write in the records, the rarer the older it is, until they tell its end. Nobody knows
 * when it is still open at `latest`: it looks once at least.
 */
export async function findEnd<Trail, Answer>(
  kind: MoneyWrite<Trail, Answer>,
  write: OpenWrite<Trail>,
  latest: number,
  isEnd = (answer: Answer) => !kind.isUndecided?.(answer),
): Promise<Answer> {
  const stillLasts = watchSession()
  for (;;) {
    const readAt = Date.now()
    const traces = await kind.traces(write.trail, write).catch(async failure => {
      // That the records couldn't be read tells nothing.
      if (failure instanceof ApiError) return undefined
      await changeOpenWrites(writes => close(writes, write, []))
      throw failure
    })
    // The next player's records know nothing of it.
    if (!stillLasts()) throw new UnheardAnswer(kind.unclear)
    const finding = traces && (await settle(kind, write, traces, readAt))
    if (finding?.is === 'done' && isEnd(finding.trace.answer)) return finding.trace.answer
    if (finding?.is === 'nothing') throw new NothingDone(kind.nothing)

    const untilNext = Math.max(SHORTEST_PAUSE_MS, (Date.now() - write.leftAt) / 5)
    if (Date.now() + untilNext > latest) throw new UnheardAnswer(kind.unclear)
    await pause(untilNext)
  }
}

function isAlike(one: OpenWrite, other: OpenWrite): boolean {
  const [first, second] = [one, other].map(({ playerId, about, trail }) =>
    hashKey([playerId, about, trail]),
  )
  return first === second
}

/** A tab that was closed hears nothing any more. */
function isAwaited({ isSending, leftAt }: OpenWrite): boolean {
  return isSending === true && Date.now() - leftAt < LONGEST_CALL_MS
}

/** Another that looks the same may have been found meanwhile: one at a time is compared. */
function settle<Trail, Answer>(
  { isUndecided }: MoneyWrite<Trail, Answer>,
  write: OpenWrite,
  traces: Trace<Answer>[],
  readAt: number,
): Promise<Finding<Answer>> {
  return changeOpenWrites(writes => {
    const kept = writes.find(({ id }) => id === write.id)
    const alike = writes.filter(each => each.id !== write.id && isAlike(each, write))
    const sending = alike.filter(isAwaited).length
    const known = kept ? kept.known : write.known
    const finding = findingOf({ ...write, known }, traces, readAt, sending)
    if (finding.is === 'nothing') close(writes, write, [])
    if (finding.is === 'done' && !isUndecided?.(finding.trace.answer)) {
      closeDone(writes, write, finding.trace.name === undefined ? [] : [finding.trace.name])
    }
    return finding
  })
}
