import { ApiError, LONGEST_CALL_MS, NotFoundError, watchSession } from '@quorvex/api'
import { hashKey } from '@tanstack/react-query'
import { NothingDone, UnheardAnswer } from '../outcomes'
import { type Finding, findingOf, type Sent, type Trace } from './fate'
import { changeMemory, claimNames, unheardWrites } from './sharedMemory'

/** A kind of write that counts each time it is done: sent twice, it would be done twice. */
export type WriteKind<Trail, Answer> = {
  name: string
  /**
   * Reads the records anew for all that such a write may have left. `known` stood there before. An error
   * that isn't the reading's says why it can't be done any more.
   */
  traces: (trail: Trail, known: string[] | undefined) => Promise<Trace<Answer>[]>
  /** The traces that an answer names: no other write may take them for its own. */
  tracesIn?: (answer: Answer) => string[]
  /** The service answers it with nothing: that counts as done. */
  tellsNothing?: true
  /** Told once it is certain that nothing was done. */
  nothing: string
  /** Told when the records leave it open; says where to look. */
  unclear?: string
  /** Told after a reload, which the write outlives when this is given. */
  done?: string
}

/** One player's write of a kind, by what it looks like in the records. */
export type Likeness<Trail, Answer> = {
  kind: WriteKind<Trail, Answer>
  /** Plain data, since the device may keep it. */
  trail: Trail
  playerId: string | undefined
}

/** The writes whose answers were lost, for as long as nobody knows what became of them. */
const searches = new Map<string, Promise<unknown>>()
/** The names of those that are on their way, one for each: of two quick stakes they may be the same. */
const leaving: string[] = []

function nameOf<Trail, Answer>({ kind, trail, playerId }: Likeness<Trail, Answer>): string {
  return hashKey([playerId, kind.name, trail])
}

/** Says that one is on its way, until the function that comes back is called. */
export function markLeaving<Trail, Answer>(write: Likeness<Trail, Answer>): () => void {
  const name = nameOf(write)
  leaving.push(name)
  return () => void leaving.splice(leaving.indexOf(name), 1)
}

export function searchUnderWay<Trail, Answer>(
  write: Likeness<Trail, Answer>,
): Promise<Answer> | undefined {
  return searches.get(nameOf(write)) as Promise<Answer> | undefined
}

/** The same write, as it left a moment ago and hasn't been heard of yet: another tab may have sent it. */
export async function unheardTwin<Trail, Answer>({
  kind,
  trail,
  playerId,
}: Likeness<Trail, Answer>): Promise<Sent | undefined> {
  // No other tab is told of it.
  if (kind.done === undefined) return undefined
  const writes = await unheardWrites<Trail>(kind, playerId)
  return writes.find(
    ({ trail: other, leftAt }) =>
      hashKey([other]) === hashKey([trail]) && Date.now() - leftAt < LONGEST_CALL_MS,
  )
}

/**
 * Looks for a write whose answer was lost until the records tell what became of it. While they can't be
 * read, or it may still be under way, that goes on.
 */
export function lookFor<Trail, Answer>(
  write: Likeness<Trail, Answer>,
  sent: Sent,
): Promise<Answer> {
  const name = nameOf(write)
  const search = look(write, sent).finally(
    () => searches.get(name) === search && searches.delete(name),
  )
  searches.set(name, search)
  return search
}

const FIRST_PAUSE_MS = 1_000
const LONGEST_PAUSE_MS = 5_000

async function look<Trail, Answer>(write: Likeness<Trail, Answer>, sent: Sent): Promise<Answer> {
  const { kind, trail } = write
  const stillLasts = watchSession()
  for (let pause = FIRST_PAUSE_MS; ; pause = Math.min(pause * 1.5, LONGEST_PAUSE_MS)) {
    const readAt = Date.now()
    const traces = await kind.traces(trail, sent.known).catch(failure => {
      // No other reading will tell more.
      if (failure instanceof NotFoundError) throw new UnheardAnswer(kind.unclear)
      // That the records couldn't be read tells nothing.
      if (!(failure instanceof ApiError)) throw failure
    })
    // The next player's records know nothing of it.
    if (!stillLasts()) throw new UnheardAnswer(kind.unclear)
    // While another that looks the same is on its way, nobody can tell whose trace is whose.
    if (traces && !leaving.includes(nameOf(write))) {
      const finding = await claimOwn(write, sent, traces, readAt)
      if (finding.is === 'done') return finding.trace.answer
      if (finding.is === 'nothing') throw new NothingDone(kind.nothing)
      if (finding.is === 'unclear') throw new UnheardAnswer(kind.unclear)
    }
    await new Promise(resolve => setTimeout(resolve, pause))
  }
}

/**
 * Keeps others from taking what a write has left for the traces of theirs. Where its answer names none, the
 * records do: they are only asked while there is another that looks the same.
 */
export async function claimTraces<Trail, Answer>(
  write: Likeness<Trail, Answer>,
  sent: Sent,
  names: string[] | undefined,
) {
  const { kind, trail, playerId } = write
  if (names) return claimNames(playerId, sent, names)
  const name = nameOf(write)
  const isAlone = !searches.has(name) && leaving.indexOf(name) === leaving.lastIndexOf(name)
  if (isAlone) return
  const readAt = Date.now()
  const traces = await kind.traces(trail, sent.known).catch(() => [])
  if (traces.some(({ name }) => name !== undefined)) await claimOwn(write, sent, traces, readAt)
}

function claimOwn<Trail, Answer>(
  { playerId }: Likeness<Trail, Answer>,
  sent: Sent,
  traces: Trace<Answer>[],
  readAt: number,
): Promise<Finding<Answer>> {
  return changeMemory(({ claims }) => {
    const isOthers = (claim: (typeof claims)[number]) =>
      claim.playerId === playerId && claim.writeId !== sent.id
    const claimed = claims.filter(isOthers).map(({ name }) => name)
    const finding = findingOf(sent, traces, claimed, readAt)
    const name = finding.is === 'done' ? finding.trace.name : undefined
    if (name !== undefined) {
      claims.push({ playerId, name, at: Date.now(), writeId: sent.id })
    }
    return finding
  })
}
