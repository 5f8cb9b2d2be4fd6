import { UnansweredError, watchSession } from '@quorvex/api'
import { askPlayer } from '@quorvex/frame/ConfirmProvider'
import { isOffline } from '@quorvex/platform/network'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { hashKey } from '@tanstack/react-query'
import type { MoneyWrite, Trace } from './moneyWrite'
import { endOpenWrite, keepOpenWrite, type OpenWrite, openWriteOf } from './openWrites'
import { KeptBack, mayBeDone, UnheardAnswer } from './outcomes'

export type Press<Trail, Answer> = {
  kind: MoneyWrite<Trail, Answer>
  /** What it is about, and the amount: by this it is known again. Plain data, since the device keeps it. */
  trail: Trail
  playerId: string | undefined
  /** The names of the records like it that stood there before. Those that are dated need none. */
  known: string[]
  send: () => Promise<Answer>
}

/**
 * Sends what moves money. It ends with the service's answer or refusal. Where no answer comes, the player's records
 * are read: what they show is the answer, and if they show nothing, it ends with `UnheardAnswer` and stays open.
 * Whoever presses for the same again then gets what the records show by that time, or is asked before it is sent.
 */
export async function sendOnce<Trail, Answer>(press: Press<Trail, Answer>): Promise<Answer> {
  const { kind, trail, playerId, known, send } = press
  const what = hashKey([kind.name, trail])
  const stillLasts = watchSession()

  const twin = await openWriteOf(playerId, what, serviceTime().getTime())
  const earlier = twin && (await findNew(kind, trail, twin))
  if (earlier) {
    await endOpenWrite(playerId, what)
    return earlier.answer
  }
  if (twin && !(await askPlayer(questionAbout(kind.noun)))) throw new KeptBack()
  if (!stillLasts()) throw new KeptBack()

  const write = { leftAt: serviceTime().getTime(), known }
  await keepOpenWrite(playerId, what, write)
  const answer = await unlessOffline(send)
    .catch(async failure => {
      if (!mayBeDone(failure)) throw failure
      // The next player's records know nothing of it.
      const found = stillLasts() ? await findNew(kind, trail, write) : undefined
      if (found) return found.answer
      throw new UnheardAnswer(`No answer yet. Look ${kind.shownIn} before you try again.`)
    })
    .catch(async failure => {
      if (!(failure instanceof UnheardAnswer)) await endOpenWrite(playerId, what)
      throw failure
    })
  await endOpenWrite(playerId, what)
  return answer
}

function questionAbout(noun: string) {
  return {
    title: `An earlier ${noun} has no answer yet`,
    message: 'It may still go through. If you send this one as well, both may count.',
    confirmLabel: 'Send this one too',
    cancelLabel: 'Don’t send it',
  }
}

/** The service tells whole seconds. */
const CLOCK_SLACK_MS = 2_000

/** The record that this write has left. That the records can't be read tells nothing. */
async function findNew<Trail, Answer>(
  kind: MoneyWrite<Trail, Answer>,
  trail: Trail,
  { leftAt, known }: OpenWrite,
): Promise<Trace<Answer> | undefined> {
  const traces = await kind.find(trail).catch(() => [])
  return traces.find(
    ({ name, at }) =>
      !known.includes(name) && (at === undefined || Date.parse(at) > leftAt - CLOCK_SLACK_MS),
  )
}

/** A device without a connection has sent nothing. */
async function unlessOffline<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  const wasOffline = isOffline()
  try {
    return await send()
  } catch (failure) {
    const hasLeft =
      !(failure instanceof UnansweredError) || !(await wasOffline) || !(await isOffline())
    throw hasLeft ? failure : new Error(OFFLINE)
  }
}

const OFFLINE = 'You’re offline, so nothing was sent. Try again once you’re connected.'
