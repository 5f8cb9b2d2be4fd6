import { inTurn } from '@quorvex/platform/inTurn'
import { storage } from '@quorvex/platform/storage'

const KEY = 'openWrites'

/** Whoever presses for the same later than this means another one: how the first ended has long been shown. */
const TWIN_MS = 3_600_000

/** A write whose end nobody knows yet. */
export type OpenWrite = {
  /** By the service's clock. */
  leftAt: number
  /** The records like it that the player had before. */
  known: string[]
}

/** What one player has open on this device, by what it is: the kind, what it is about, the amount. */
type OpenWrites = { playerId?: string; writes: Record<string, OpenWrite> }

export async function openWriteOf(playerId: string | undefined, what: string, now: number) {
  const write = (await read(playerId)).writes[what]
  return write && now - write.leftAt < TWIN_MS ? write : undefined
}

/** Kept for every tab and the next start of the app. */
export function keepOpenWrite(playerId: string | undefined, what: string, write: OpenWrite) {
  return change(playerId, writes => ({ ...writes, [what]: write }))
}

export function endOpenWrite(playerId: string | undefined, what: string) {
  return change(playerId, ({ [what]: _ended, ...others }) => others)
}

/** For a player who signs out: nobody who comes later may read what they paid. */
export function forgetOpenWrites() {
  return inTurn(KEY, () => storage.remove(KEY))
}

/** For a player who signs in after another whose session has ended by itself. */
export function forgetOthersOpenWrites(playerId: string | undefined) {
  return inTurn(KEY, async () => {
    if (Object.keys((await read(playerId)).writes).length === 0) await storage.remove(KEY)
  })
}

function change(
  playerId: string | undefined,
  make: (writes: OpenWrites['writes']) => OpenWrites['writes'],
) {
  return inTurn(KEY, async () => {
    const before = (await read(playerId)).writes
    const writes = make(before)
    // Somebody else's, by now, stay.
    if (Object.keys(before).length === 0 && Object.keys(writes).length === 0) return
    await storage.set(KEY, JSON.stringify({ playerId, writes }))
  })
}

async function read(playerId: string | undefined): Promise<OpenWrites> {
  try {
    const kept: OpenWrites | null = JSON.parse((await storage.get(KEY)) ?? 'null')
    if (kept?.writes && kept.playerId === playerId) return kept
  } catch {
    // What can't be read any more tells nothing.
  }
  return { playerId, writes: {} }
}
