import { locks } from '@quorvex/platform/locks'
import { storage } from '@quorvex/platform/storage'
import type { OpenWrite } from './moneyWrite'

const KEY = 'openWrites'

const onChange = new Set<() => void>()

/** The list of this device, for all tabs and the next start of the app. One at a time changes it. */
export function changeOpenWrites<Result>(change: (writes: OpenWrite[]) => Result): Promise<Result> {
  return locks.inTurn(KEY, async () => {
    const writes = await readList()
    const result = change(writes)
    await storage.set(KEY, JSON.stringify(writes))
    for (const listener of onChange) listener()
    return result
  })
}

/** Calls back with each change of this tab's. */
export function whenChanged(listener: () => void): () => void {
  onChange.add(listener)
  return () => onChange.delete(listener)
}

export async function openWritesOf(playerId: string | undefined): Promise<OpenWrite[]> {
  return (await keptWritesOf(playerId)).filter(({ doneAt }) => doneAt === undefined)
}

/** Those that are open, and those that went through lately. */
export async function keptWritesOf(playerId: string | undefined): Promise<OpenWrite[]> {
  return (await readList()).filter(write => write.playerId === playerId)
}

const REMEMBERED_MS = 3_600_000

/** So long a question about another one may still stand. */
const DONE_MS = 60_000

async function readList(): Promise<OpenWrite[]> {
  try {
    const writes: OpenWrite[] = JSON.parse((await storage.get(KEY)) ?? '[]')
    return writes.filter(({ doneAt = Number.POSITIVE_INFINITY, isRemembered }) => {
      return Date.now() - doneAt < (isRemembered ? REMEMBERED_MS : DONE_MS)
    })
  } catch {
    return []
  }
}

/**
 * Takes a write off the list. What it has left is no other's: where its traces have no names, nobody can tell
 * any more whose is whose.
 */
export function close(writes: OpenWrite[], { id, playerId, about }: OpenWrite, traces?: string[]) {
  const place = writes.findIndex(write => write.id === id)
  if (place >= 0) writes.splice(place, 1)
  for (const other of writes) {
    if (other.playerId !== playerId || other.about !== about) continue
    other.known = traces && other.known && [...other.known, ...traces]
  }
}

/** The same for one that went through. */
export function closeDone(writes: OpenWrite[], write: OpenWrite, left?: string[]) {
  // What the player has answered meanwhile stands in the list alone.
  const kept = writes.find(({ id }) => id === write.id)
  close(writes, write, left)
  writes.push({ ...write, ...kept, isSending: false, doneAt: Date.now(), left })
}

/** For a screen that has seen the end of a write by itself. */
export function endWrite(id: string) {
  return changeOpenWrites(writes => {
    const write = writes.find(each => each.id === id)
    if (write) close(writes, write, [])
  })
}

/**
 * The player has read that nobody knows, and may still go by that: whoever presses for the same once more
 * hears first that this one went through.
 */
export function rememberDone(write: OpenWrite) {
  return changeOpenWrites(writes => {
    const done = writes.find(({ id }) => id === write.id) ?? { ...write, doneAt: Date.now() }
    close(writes, done, [])
    writes.push({ ...done, isRemembered: true })
  })
}

/** Runs unless somebody sees to this write already, in any tab. */
export function seeTo(id: string, work: () => Promise<void>): Promise<void> {
  return locks.ifFree(`write ${id}`, work)
}

const onLeft = new Set<() => void>()

/** Calls back when nobody waits for an open write any more: somebody else has to find its end. */
export function whenLeft(listener: () => void): () => void {
  onLeft.add(listener)
  return () => onLeft.delete(listener)
}

/** Nobody sees to a write any more whose end is still to be found. */
export function tellLeft() {
  for (const listener of onLeft) listener()
}

/** Sees to a write until the function that comes back says whether its end is still to be found. */
export function attend(id: string): (isOpen: boolean) => void {
  let leave: (isOpen: boolean) => void = () => undefined
  const left = new Promise<boolean>(resolve => {
    leave = resolve
  })
  const attended = seeTo(id, async () => void (await left))
  void Promise.all([left, attended]).then(([isOpen]) => {
    if (isOpen) tellLeft()
  })
  return leave
}
