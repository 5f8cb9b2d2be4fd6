import { locks } from '@quorvex/platform/locks'
import { storage } from '@quorvex/platform/storage'
import type { Sent } from './fate'

/** A write whose answer hasn't reached this device yet. */
export type KeptWrite<Trail = unknown> = Sent & {
  playerId: string
  kind: string
  trail: Trail
}

/**
 * A record that is known to be the trace of one write. No other may take it for its own, but whoever waits for
 * that write may, in any tab.
 */
type Claim = { playerId: string | undefined; name: string; at: number; writeId: string }

type Memory = { unanswered: KeptWrite[]; claims: Claim[] }

const KEY = 'writes'
const CLAIMED_FOR_MS = 3_600_000

/** What all tabs of the app know of their writes, also after a reload. One at a time changes it. */
export function changeMemory<Result>(change: (memory: Memory) => Result): Promise<Result> {
  return locks.inTurn(KEY, async () => {
    const memory = memoryIn(await storage.get(KEY).catch(() => null))
    const result = change(memory)
    // Not kept, it still serves for as long as the app runs.
    await storage.set(KEY, JSON.stringify(memory)).catch(() => undefined)
    return result
  })
}

function memoryIn(text: string | null): Memory {
  const { unanswered = [], claims = [] } = readMemory(text ?? '{}')
  return { unanswered, claims: claims.filter(({ at }) => Date.now() - at < CLAIMED_FOR_MS) }
}

function readMemory(text: string): Partial<Memory> {
  try {
    return JSON.parse(text)
  } catch {
    return {}
  }
}

export async function claimNames(
  playerId: string | undefined,
  { id: writeId }: Sent,
  names: string[],
) {
  if (names.length === 0) return
  const at = Date.now()
  await changeMemory(({ claims }) =>
    claims.push(...names.map(name => ({ playerId, name, at, writeId }))),
  )
}

const lockOf = (id: string) => `write ${id}`

/** The writes of this tab that it tells of itself. */
const own = new Set<string>()

const onLeft = new Set<() => void>()

/** Calls back when a screen has gone that waited for a write: somebody else has to tell of it. */
export function whenLeftBehind(listener: () => void): () => void {
  onLeft.add(listener)
  return () => onLeft.delete(listener)
}

/**
 * Keeps a write on the device until it is known what became of it: a reload doesn't forget it. Meanwhile
 * no other tab tells of it.
 */
export function keepWrite(write: KeptWrite): (isTold: boolean) => void {
  let end: (isTold: boolean) => void = () => undefined
  const ended = new Promise<boolean>(resolve => {
    end = resolve
  })
  own.add(write.id)
  const kept = locks.ifFree(lockOf(write.id), async () => {
    await changeMemory(({ unanswered }) => unanswered.push(write))
    if (await ended) await forget(write.id)
  })
  void Promise.all([ended, kept]).then(([isTold]) => {
    own.delete(write.id)
    if (!isTold) for (const listener of onLeft) listener()
  })
  return end
}

/** Hands over what this player sent just before a tab was closed. Each is handed to one tab alone. */
export async function takeLeftBehind(
  playerId: string,
  tell: (write: KeptWrite) => Promise<{ isTold: boolean }>,
) {
  const isOwn = (write: KeptWrite) => write.playerId === playerId
  const own = await changeMemory(({ unanswered }) => unanswered.filter(isOwn))
  for (const { id } of own) {
    void locks.ifFree(lockOf(id), async () => {
      // Its own tab may have told of it since.
      const write = await changeMemory(({ unanswered }) => unanswered.find(each => each.id === id))
      if (write && (await tell(write)).isTold) await forget(id)
    })
  }
}

/** What this player has sent of a kind and not heard of yet, in another tab or before the app was closed. */
export async function unheardWrites<Trail>(
  { name }: { name: string },
  playerId: string | undefined,
): Promise<KeptWrite<Trail>[]> {
  const isMeant = (write: KeptWrite) =>
    write.playerId === playerId && write.kind === name && !own.has(write.id)
  // Only read: nobody has to wait for another tab to end.
  const { unanswered } = memoryIn(await storage.get(KEY).catch(() => null))
  return unanswered.filter(isMeant) as KeptWrite<Trail>[]
}

function forget(id: string) {
  return changeMemory(memory => {
    memory.unanswered = memory.unanswered.filter(each => each.id !== id)
  })
}
