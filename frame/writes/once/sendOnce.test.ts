/*
 * Drives `sendOnce` with a `send` that always fails unanswered, so every end has to come from the
 * records. Each test moves the fake clock, changes `records` in between and compares what `press`
 * has heard, in order. Searches are kept per trail outside the tests, so each test uses a trail of
 * its own.
 */
import { NotFoundError, UnansweredError } from '@quorvex/api'
import { NothingDone, UnheardAnswer } from '../outcomes'
import type { Trace } from './fate'
import { sendOnce } from './sendOnce'
import { changeMemory, claimNames } from './sharedMemory'

/** What the service has of it. */
let records: Trace<string>[] = []

/** Nobody can see them any more. */
let areRecordsGone = false

const kind = {
  name: 'note',
  // Reads the variables at each call, so a test can change what the next look of a running search
  // finds.
  traces: async () => {
    if (areRecordsGone) throw new NotFoundError('That note is gone.')
    return records
  },
  nothing: 'Not sent.',
  done: 'Sent.',
}

function press(trail: string) {
  const heard: unknown[] = []
  const send = jest.fn(async (): Promise<string> => {
    throw new UnansweredError('Network Error')
  })
  sendOnce({
    kind,
    trail,
    playerId: '7',
    known: [],
    send,
    onLost: () => heard.push('no answer yet'),
    onLate: failure => heard.push(failure ?? 'done after all'),
  }).then(
    answer => heard.push(answer),
    failure => heard.push(failure),
  )
  return { heard, send }
}

beforeEach(() => {
  records = []
  areRecordsGone = false
  jest.useFakeTimers()
})
afterEach(() => jest.useRealTimers())

/**
 * The async variant lets promises settle between timers; the search needs that, since it sets its
 * next pause only after a reading.
 */
const wait = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1_000)

test('who doesn’t wait for the end of a lost write hears of it all the same', async () => {
  const { heard } = press('one')
  await wait(14)
  expect(heard).toEqual(['no answer yet'])
  await wait(2)
  expect(heard.slice(1)).toEqual([expect.any(UnheardAnswer)])
  // That makes 36 seconds: pauses last 5 at most, so a look has come after the 30 in which a call
  // may last.
  await wait(20)
  expect(heard.slice(2)).toEqual([new NothingDone('Not sent.')])
})

test('trying again waits for the first one, and its end is told once', async () => {
  const first = press('two')
  await wait(20)
  const second = press('two')
  await wait(2)
  records = [{ name: 'late', answer: 'sent' }]
  await wait(10)
  expect(second.send).not.toHaveBeenCalled()
  expect(second.heard).toEqual(['no answer yet', 'sent'])
  // The second press took over the waiting, so the first one’s `onLate` stays silent.
  expect(first.heard).toEqual(['no answer yet', expect.any(UnheardAnswer)])
})

test('where the records are gone, nobody goes on looking', async () => {
  areRecordsGone = true
  const { heard } = press('three')
  await wait(1)
  expect(heard).toEqual([expect.any(UnheardAnswer)])
})

test('what another tab has sent, and not heard of yet, is looked for and not sent again', async () => {
  const sent = { id: 'theirs', leftAt: Date.now(), leftAtThere: Date.now(), known: [] }
  // Put into the memory without `keepWrite`, it isn't among this tab’s own writes and so counts as
  // another tab’s.
  const kept = { ...sent, playerId: '7', kind: 'note', trail: 'four' }
  await changeMemory(memory => memory.unanswered.push(kept))
  const own = press('four')
  await wait(3)
  // That tab finds it first.
  records = [{ name: 'theirs', answer: 'sent' }]
  // The claim bears the id that this tab’s search looks for too, so it doesn't hide the record
  // from it.
  await claimNames('7', sent, ['theirs'])
  await changeMemory(memory => {
    memory.unanswered = []
  })
  await wait(8)
  expect(own.heard).toEqual(['no answer yet', 'sent'])
  expect(own.send).not.toHaveBeenCalled()

  const another = press('four')
  await wait(1)
  expect(another.send).toHaveBeenCalled()
})
