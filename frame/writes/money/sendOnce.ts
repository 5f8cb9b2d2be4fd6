import { serviceTime, TooManyTriesError, UnansweredError, watchSession } from '@quorvex/api'
import { askPlayer } from '@quorvex/frame/ConfirmProvider'
import { isOffline } from '@quorvex/platform/network'
import { randomId } from '@quorvex/platform/randomId'
import { toast } from '@quorvex/ui'
import { hashKey } from '@tanstack/react-query'
import { KeptBack, mayBeDone, NothingDone, telling, UnheardAnswer } from '../outcomes'
import { findEnd } from './findEnd'
import type { MoneyWrite, OpenWrite } from './moneyWrite'
import {
  attend,
  changeOpenWrites,
  close,
  closeDone,
  keptWritesOf,
  openWritesOf,
  rememberDone,
} from './openWrites'

export type Press<Trail, Answer> = {
  kind: MoneyWrite<Trail, Answer>
  trail: Trail
  playerId: string | undefined
  /** The traces that looked like it before; absent when nobody can tell. */
  known: string[] | undefined
  /** `key` is the write's own, also when it is sent again: see `hasKey`. */
  send: (key: string) => Promise<Answer>
  /** Whether the player who pressed is still the one who is signed in. */
  stillLasts?: () => boolean
  /** For a screen that says by itself that no answer has come yet. */
  onSilence?: () => void
}

const SILENCE_MS = 3_000
const LONGEST_WAIT_MS = 40_000

/**
 * Sends what moves money, and ends when its end is certain: well, or with the service's refusal, or with
 * `NothingDone`. When that takes too long it ends with `UnheardAnswer`, and the player hears the rest later,
 * wherever they are.
 */
export async function sendOnce<Trail, Answer>(press: Press<Trail, Answer>): Promise<Answer> {
  const { kind, trail, playerId, known } = press
  const { stillLasts = watchSession(), onSilence = tellSilence } = press
  const pressed: OpenWrite<Trail> = {
    id: randomId(),
    playerId,
    kind: kind.name,
    trail,
    about: hashKey([kind.name, kind.about(trail)]),
    known,
    leftAt: Date.now(),
    leftAtThere: serviceTime().getTime(),
  }
  const again = await settleEarlier(kind, pressed, stillLasts)
  const write = again ?? {
    ...pressed,
    known: knownBy(pressed, await keptWritesOf(playerId)),
    // The player may have thought about it for long.
    leftAt: Date.now(),
    leftAtThere: serviceTime().getTime(),
    isSending: true,
  }
  if (!again) await changeOpenWrites(writes => writes.push(write))
  const leave = attend(write.id)
  const silence = setTimeout(() => stillLasts() && onSilence(), SILENCE_MS)
  let isOpen = false
  try {
    const answer = await endOf(press, write, { stillLasts, isAgain: again !== undefined })
    kind.onDone?.(trail)
    return answer
  } catch (failure) {
    // That it may not be sent again doesn't tell what became of it.
    isOpen = failure instanceof UnheardAnswer || again !== undefined
    if (failure instanceof UnheardAnswer) failure.writeId = write.id
    if (!isOpen) await changeOpenWrites(writes => close(writes, write, []))
    throw failure
  } finally {
    clearTimeout(silence)
    toast.dismiss(NO_ANSWER)
    leave(isOpen)
  }
}

async function endOf<Trail, Answer>(
  { kind, send }: Press<Trail, Answer>,
  write: OpenWrite<Trail>,
  { stillLasts, isAgain }: { stillLasts: () => boolean; isAgain: boolean },
): Promise<Answer> {
  const latest = Date.now() + LONGEST_WAIT_MS
  const wasOffline = isOffline()
  try {
    if (!stillLasts()) throw new NothingDone(SIGNED_OUT)
    const answer = await send(write.id)
    if (!kind.tellsNothing) telling(answer)
    // Its player hears of it once they are back. It is no news to anybody else.
    if (!stillLasts()) throw new UnheardAnswer(kind.unclear)
    const isUndecided = kind.isUndecided?.(answer) ?? false
    await (isUndecided
      ? noteTold({ ...write, isUndecided })
      : changeOpenWrites(writes => closeDone(writes, write, kind.tracesIn?.(answer))))
    return answer
  } catch (failure) {
    await changeOpenWrites(writes => {
      for (const each of writes) if (each.id === write.id) each.isSending = false
    })
    const hasNotLeft =
      failure instanceof UnansweredError && (await wasOffline) && (await isOffline())
    // That it can't be asked for again now says nothing of what was sent before.
    const isUntold = isAgain && (hasNotLeft || failure instanceof TooManyTriesError)
    if (isUntold) throw new UnheardAnswer(kind.unclear)
    if (hasNotLeft) throw new NothingDone(OFFLINE)
    if (!mayBeDone(failure)) throw failure
    // The next player's records know nothing of it.
    if (!stillLasts()) throw new UnheardAnswer(kind.unclear)
    // Of one that was sent before, an earlier call may still be under way.
    const isOver = !(failure instanceof UnansweredError) && !isAgain
    const lost = { ...write, failedAt: isOver ? Date.now() : undefined }
    return findEnd(kind, lost, latest, () => true).catch(async unfound => {
      if (unfound instanceof UnheardAnswer && stillLasts()) await noteTold(lost)
      throw unfound
    })
  }
}

/** Whoever looks on knows that the player has heard how it stands. */
export function noteTold({ id, failedAt, isUndecided }: OpenWrite) {
  return changeOpenWrites(writes => {
    const kept = writes.find(write => write.id === id)
    if (kept) Object.assign(kept, { isTold: true, failedAt, isUndecided })
  })
}

/** What a player hears of an earlier one before the next leaves. */
const ENDS = {
  open: {
    title: 'has no answer yet',
    message: 'It may still go through. If you send this one as well, both may count.',
    confirmLabel: 'Send this one too',
  },
  done: {
    title: 'went through',
    message: 'It got through after all. Send this one as well?',
    confirmLabel: 'Send this one too',
  },
  nothing: {
    title: 'came to nothing',
    message: 'Only this one would count. Send it?',
    confirmLabel: 'Send it',
  },
}

const QUICK_TAPS_MS = 1_000

/** Nobody stands before a button for longer because the records are slow. */
const FRESH_LOOK_MS = 2_000

/**
 * The player may press again because the first press seems lost. So before another about the same leaves,
 * they hear how that one stands. A payment that is open is not another: this gives it, to be sent again.
 */
async function settleEarlier<Trail, Answer>(
  kind: MoneyWrite<Trail, Answer>,
  pressed: OpenWrite<Trail>,
  stillLasts: () => boolean,
  wasAsked = false,
): Promise<OpenWrite<Trail> | undefined> {
  const { about, playerId, leftAt, trail } = pressed
  const earlier = (await keptWritesOf(playerId)).filter(
    write =>
      write.about === about &&
      (write.doneAt === undefined || write.isRemembered) &&
      // The same payment is found again by its key.
      (!write.isAccepted || kind.hasKey) &&
      !(kind.repeats && leftAt - write.leftAt < QUICK_TAPS_MS),
  ) as OpenWrite<Trail>[]
  const ends = await Promise.all(
    earlier.map(write => (write.doneAt === undefined ? lookAt(kind, write) : 'done')),
  )
  const open = earlier.filter((_write, place) => ends[place] === 'open')
  const same = kind.hasKey && open.find(write => hashKey([write.trail]) === hashKey([trail]))
  if (same) return same

  const isDone = open.length === 0 && ends.includes('done')
  // Only the player answers a question, also when it has lost its reason meanwhile.
  if (open.length === 0 && !isDone && !wasAsked) return undefined
  const ask = (end: keyof typeof ENDS, holds?: () => Promise<boolean>) => {
    const { title, ...question } = ENDS[end]
    const words = { title: `An earlier ${kind.noun} ${title}`, cancelLabel: 'Don’t send it' }
    return askPlayer({ ...words, ...question }, holds)
  }
  const areOpen = async () => {
    const now = await openWritesOf(playerId)
    return open.every(({ id }) => now.some(write => write.id === id))
  }
  if (!stillLasts()) throw new NothingDone(SIGNED_OUT)
  const isMeant = await (open.length > 0 ? ask('open', areOpen) : ask(isDone ? 'done' : 'nothing'))
  if (!stillLasts()) throw new NothingDone(SIGNED_OUT)
  if (isMeant === undefined) {
    // An answer took the question away. Was it a yes, that makes another question of it.
    const kept = await keptWritesOf(playerId)
    const done = kept.filter(({ id, doneAt }) => doneAt && open.some(write => write.id === id))
    await Promise.all(done.map(rememberDone))
    return settleEarlier(kind, pressed, stillLasts, true)
  }
  await changeOpenWrites(writes => {
    for (const write of writes) {
      if (!earlier.some(({ id }) => id === write.id)) continue
      write.isAccepted ||= isMeant
      if (write.isRemembered) Object.assign(write, { isRemembered: false, doneAt: Date.now() })
    }
  })
  if (!isMeant) throw new KeptBack(`This one wasn’t sent, because of an earlier ${kind.noun}.`)
}

/** What has been there before it, also by writes that went through while it waited. */
function knownBy({ about, known, leftAt }: OpenWrite, kept: OpenWrite[]): string[] | undefined {
  const done = kept.filter(write => write.doneAt !== undefined && write.about === about)
  const isUnclear = done.some(({ left, doneAt = 0 }) => !left && doneAt >= leftAt)
  if (isUnclear) return undefined
  return known && [...new Set([...known, ...done.flatMap(({ left = [] }) => left)])]
}

function lookAt<Trail, Answer>(
  kind: MoneyWrite<Trail, Answer>,
  write: OpenWrite<Trail>,
): Promise<'done' | 'open' | 'nothing'> {
  const found = findEnd(kind, write, 0).then(
    () => 'done' as const,
    failure => (failure instanceof UnheardAnswer ? 'open' : 'nothing'),
  )
  const late = new Promise<'open'>(resolve => setTimeout(resolve, FRESH_LOOK_MS, 'open'))
  return Promise.race([found, late])
}

/** Where no screen tells of the wait. */
export function tellSilence() {
  toast.info(NO_ANSWER, { subject: NO_ANSWER })
}

const NO_ANSWER = 'No answer yet. We’re checking if it went through.'

const OFFLINE = 'You’re offline, so nothing was sent. Try again once you’re connected.'
const SIGNED_OUT = 'You were signed out before it was sent. Nothing was spent.'
