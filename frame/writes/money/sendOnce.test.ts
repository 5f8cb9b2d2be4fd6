/*
 * Plays presses of a money button against a faked service and a faked clock, and checks what each
 * player hears, whether the request leaves, and what stays on the list of open writes. `press`
 * starts a write without waiting for it, `wait` moves the clock, and `records` or `read` decide
 * what a look at the service's records finds in between. The question to the player, the ids and
 * the network state are mocks. The list of open writes isn't emptied between tests, so each test
 * names its own `to` to keep its writes apart from the others'.
 */
import { APIOverrides, ApiError, RefusedError, UnansweredError } from '@quorvex/api'
import { NothingDone, UnheardAnswer } from '../outcomes'
import { findEnd } from './findEnd'
import type { MoneyWrite, OpenWrite, Trace } from './moneyWrite'
import { openWritesOf, rememberDone } from './openWrites'
import { type Press, sendOnce } from './sendOnce'

/**
 * Jest lifts `jest.mock` above the imports and lets its factory use outer variables whose names
 * begin with `mock`. The arrow function looks `mockAsk` up when it is called, by which time it has
 * its value.
 */
const mockAsk = jest.fn()
jest.mock('@quorvex/frame/ConfirmProvider', () => ({
  askPlayer: (...asked: unknown[]) => mockAsk(...asked),
}))
/**
 * Counts on through the whole run and isn't reset: a write left over from one test must not share
 * its id with a write of the next.
 */
let mockIds = 0
jest.mock('@quorvex/platform/randomId', () => ({ randomId: () => `id ${++mockIds}` }))
const mockIsOffline = jest.fn()
jest.mock('@quorvex/platform/network', () => ({ isOffline: () => mockIsOffline() }))

type Note = { to: string; text: string }

/** What the service has. */
let records: Trace<string>[] = []
/**
 * Counts readings as they begin, also those that never end, so a test can tell how often the
 * service was asked.
 */
let readsBegun = 0
let read = async () => records

/**
 * Two writes are about the same when their `to` is equal, whatever their `text` says. A test that
 * needs a key, repeats or an undecided answer spreads this and adds the one flag.
 */
const KIND: MoneyWrite<Note, string> = {
  name: 'buy',
  noun: 'order',
  about: ({ to }) => to,
  traces: async () => {
    readsBegun += 1
    return read()
  },
  // The answer doubles as the name of its trace: a write answered with 'first' keeps `left:
  // ['first']`, which matches a record named 'first'.
  tracesIn: answer => [answer],
  done: 'Placed.',
  nothing: 'Nothing was spent.',
  unclear: 'Look there.',
}

/**
 * The default way to send: the request leaves and no answer comes back, so its end has to be
 * looked up in the records.
 */
const lose = async (): Promise<string> => {
  throw new UnansweredError('Network Error')
}

/**
 * Returns at once. `heard` fills in order with the notice of silence and then the answer or the
 * failure, whichever ends it. With `known: []`, any record that turns up may be taken for this
 * write's own unless another write has claimed it. `more` is spread last, so a `send` given there
 * replaces the mock that is returned, and that mock then counts nothing.
 */
function press(
  to: string,
  send: () => Promise<string> = lose,
  more: Partial<Press<Note, string>> = {},
) {
  const heard: unknown[] = []
  const sending = jest.fn(send)
  sendOnce({
    kind: KIND,
    trail: { to, text: 'hello' },
    playerId: '7',
    known: [],
    send: sending,
    onSilence: () => heard.push('no answer yet'),
    ...more,
  }).then(
    answer => heard.push(answer),
    failure => heard.push(failure),
  )
  return { heard, send: sending }
}

/**
 * Moves the faked clock, `Date.now()` included, and lets promises settle between timers. Without
 * it no timeout in the tested code fires.
 */
const wait = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1_000)
const open = () => openWritesOf('7')

beforeEach(() => {
  // Also undoes what a test has put into `read`. `mockReset` drops answers queued with
  // `mockResolvedValueOnce` that weren't used up.
  records = []
  readsBegun = 0
  read = async () => records
  mockAsk.mockReset().mockResolvedValue(false)
  mockIsOffline.mockReset().mockResolvedValue(false)
  jest.useFakeTimers()
})
afterEach(() => jest.useRealTimers())

// Has to run while the list is still empty: `toMatchObject` with an array of one also demands a
// length of one.
test('silence is told, and never taken for a no', async () => {
  const { heard } = press('silence')
  await wait(6)
  expect(heard).toEqual(['no answer yet'])
  // 6 + 40 seconds lie past the 40 that `sendOnce` waits at the longest, so it gives up without
  // having learned the end.
  await wait(40)
  expect(heard.slice(1)).toEqual([new UnheardAnswer('Look there.')])
  // Somebody else goes on looking, and doesn't say so again.
  expect(await open()).toMatchObject([{ about: expect.stringMatching('silence'), isTold: true }])
})

test('after a failure that was answered, only what was read well after it tells that nothing was done', async () => {
  let answerRead = () => {}
  // Keeps the first reading hanging until `answerRead` is called, so that its beginning and its
  // end lie 11 seconds apart.
  read = () =>
    new Promise(resolve => {
      answerRead = () => resolve([])
    })
  const { heard } = press('failure', async () => {
    throw new ApiError('Busy', { status: 500 })
  })
  await wait(11)
  // Begun at once, this reading may be from before the work was done.
  answerRead()
  await wait(0.5)
  expect(heard).toEqual(['no answer yet'])
  read = async () => []
  await wait(4)
  expect(heard.slice(1)).toEqual([new NothingDone('Nothing was spent.')])
  // The one that hung and the one after it: no other was begun beside the first in those 11
  // seconds.
  expect(readsBegun).toBe(2)
})

test.each([
  [true, true, NothingDone],
  [true, false, UnheardAnswer],
  [false, true, UnheardAnswer],
])('offline before: %p, and after: %p', async (before, after, told) => {
  // `endOf` asks once before it sends and once more after the failure, the latter only if the
  // first said offline. Just both together prove that the request never left the device.
  mockIsOffline.mockResolvedValueOnce(before).mockResolvedValueOnce(after)
  const { heard } = press(`offline ${before} ${after}`)
  await wait(50)
  expect(heard[heard.length - 1]).toBeInstanceOf(told)
})

test('what the service refuses is over', async () => {
  const refused = new RefusedError('Too late', { status: 409 })
  const { heard } = press('refusal', () => Promise.reject(refused))
  await wait(0)
  expect(heard).toEqual([refused])
  expect((await open()).filter(({ about }) => about.includes('refusal'))).toEqual([])
})

describe('while one is open, another about the same', () => {
  test('leaves only after a question, whatever its price is', async () => {
    press('same')
    await wait(3)
    // Another text, but the same `to`: what counts for the question is `about`, not the whole
    // trail.
    const second = press('same', async () => 'second', { trail: { to: 'same', text: 'for 41¢' } })
    const other = press('something else', async () => 'other')
    await wait(3)
    expect(mockAsk).toHaveBeenCalledTimes(1)
    expect(second.send).not.toHaveBeenCalled()
    // The refusal to send arrives as `KeptBack`, which passes for a `NothingDone` here.
    expect(second.heard).toEqual([expect.any(NothingDone)])
    expect(other.heard).toEqual(['other'])

    mockAsk.mockResolvedValue(true)
    const third = press('same', async () => 'third')
    await wait(3)
    expect(third.heard).toEqual(['third'])
    // They know by now that the first may count.
    const fourth = press('same', async () => 'fourth')
    await wait(3)
    expect(fourth.heard).toEqual(['fourth'])
    expect(mockAsk).toHaveBeenCalledTimes(2)
  })

  test('is asked about anew when the answer comes meanwhile', async () => {
    // Replaced when `send` runs, which is after the look at earlier writes. The test therefore
    // waits before it calls `answer`, or it would call the empty function.
    let answer = (_text: string) => {}
    press('awaited', () => new Promise<string>(resolve => (answer = resolve)))
    await wait(3)
    const titles: string[] = []
    mockAsk.mockImplementation(async ({ title }, holds) => {
      titles.push(title)
      // Stands in for an open dialog: it stays while `holds` says that its reason lasts, and then
      // closes with `undefined`, which is no answer by the player. A question without `holds` is
      // answered at once.
      while (holds && (await holds())) await new Promise(resolve => setTimeout(resolve, 100))
      return holds ? undefined : false
    })
    const second = press('awaited')
    await wait(3)
    expect(titles).toEqual(['An earlier order has no answer yet'])
    records = [{ name: 'first', answer: 'first' }]
    answer('first')
    await wait(3)
    expect(titles).toEqual(['An earlier order has no answer yet', 'An earlier order went through'])
    expect(second.send).not.toHaveBeenCalled()
  })

  test.each([true, false])(
    'leaves only if the player says so (%p), also when the first is refused meanwhile',
    async isMeant => {
      let refuse = (_failure: Error) => {}
      press('refused first', () => new Promise((_resolve, reject) => (refuse = reject)))
      await wait(3)
      mockAsk.mockImplementation(async (_question, holds) => {
        while (holds && (await holds())) await new Promise(resolve => setTimeout(resolve, 100))
        return holds ? undefined : isMeant
      })
      const second = press('refused first', async () => 'second')
      await wait(3)
      refuse(new RefusedError('Price moved', { status: 422 }))
      await wait(1)
      // The refused write is off the list by now, so nothing earlier is found. A question is put
      // all the same, because the player had one before them and hasn't answered it.
      expect(mockAsk.mock.lastCall[0].title).toBe('An earlier order came to nothing')
      expect(second.send).toHaveBeenCalledTimes(isMeant ? 1 : 0)
    },
  )

  test('is not told by what the first has left', async () => {
    let answer = (_text: string) => {}
    press('phantom', () => new Promise<string>(resolve => (answer = resolve)))
    await wait(3)
    mockAsk.mockImplementation(async (_question, holds) => {
      while (holds && (await holds())) await new Promise(resolve => setTimeout(resolve, 100))
      return holds ? undefined : true
    })
    const second = press('phantom')
    await wait(3)
    records = [{ name: 'first', answer: 'first' }]
    answer('first')
    await wait(50)
    expect(second.send).toHaveBeenCalled()
    // The first leaves 'first', and `knownBy` adds it to the second's empty `known`, which becomes
    // ['first']. The sole record is thus no news, and the second ends without knowing.
    expect(second.heard).toContainEqual(expect.any(UnheardAnswer))
  })

  test('leaves the first its order, however late that is answered', async () => {
    let answer = (_text: string) => {}
    press('slow both ways', () => new Promise<string>(resolve => (answer = resolve)))
    await wait(3)
    mockAsk.mockResolvedValue(true)
    const second = press('slow both ways')
    await wait(3)
    records = [{ name: 'first', answer: 'first' }]
    // The record is there while the first still waits for its answer. The second must not claim it
    // in these 8 seconds, though it looks just like its own.
    await wait(8)
    answer('first')
    await wait(50)
    expect(second.send).toHaveBeenCalled()
    expect(second.heard).toEqual(['no answer yet', expect.any(UnheardAnswer)])
  })

  test('hears first that it went through after all', async () => {
    press('late')
    await wait(3)
    records = [{ name: 'first', answer: 'first' }]
    const second = press('late', async () => 'second')
    await wait(1)
    expect(mockAsk).toHaveBeenCalledWith(
      expect.objectContaining({ title: 'An earlier order went through' }),
      undefined,
    )
    expect(second.send).not.toHaveBeenCalled()
  })

  test('hears so also when that was found out before it was pressed, and only once', async () => {
    press('found')
    await wait(50)
    const [write] = (await open()).filter(({ about }) => about.includes('found'))
    if (!write) throw new Error('No write')
    records = [{ name: 'first', answer: 'first' }]
    // Run side by side, because a timer that `findEnd` may wait for fires only while `wait` moves
    // the clock.
    await Promise.all([findEnd(KIND, write as OpenWrite<Note>, 0), wait(1)])
    await rememberDone(write)
    expect(await open()).not.toContainEqual(expect.objectContaining({ id: write.id }))

    const second = press('found', async () => 'second')
    await wait(1)
    expect(mockAsk).toHaveBeenCalledWith(
      expect.objectContaining({ title: 'An earlier order went through' }),
      undefined,
    )
    expect(second.send).not.toHaveBeenCalled()
    // The answer to the question, though a no, cleared `isRemembered`, so this press finds nothing
    // left to ask about.
    const third = press('found', async () => 'third')
    await wait(1)
    expect(third.heard).toEqual(['third'])
    expect(mockAsk).toHaveBeenCalledTimes(1)
  })

  test('isn’t held up by records that can’t be read', async () => {
    press('slow')
    await wait(3)
    // A reading that never ends. After 2 seconds `lookAt` takes the write for open, so the
    // question is there at 2.5.
    read = () => new Promise(() => {})
    press('slow')
    await wait(2.5)
    expect(mockAsk).toHaveBeenCalledTimes(1)
  })

  test('is the same payment when it has a key, and only asks for the answer', async () => {
    const payment = { kind: { ...KIND, hasKey: true as const } }
    const keys: string[] = []
    const send = async (key: string) => {
      keys.push(key)
      return keys.length < 2 ? lose() : key
    }
    press('payment', undefined, { ...payment, send })
    await wait(3)
    const again = press('payment', undefined, { ...payment, send })
    await wait(1)
    expect(mockAsk).not.toHaveBeenCalled()
    // The second press gives up its own id and goes out under that of the open write, which is
    // what lets the service answer it as the same payment.
    expect(keys).toEqual([keys[0], keys[0]])
    expect(again.heard).toEqual([keys[0]])
  })
})

test('a payment that may not be sent again, or fails then, may have gone through all the same', async () => {
  const payment = { kind: { ...KIND, hasKey: true as const } }
  press('refused again', undefined, payment)
  await wait(3)
  const fail = (failure: Error) => press('refused again', () => Promise.reject(failure), payment)
  const refused = fail(new RefusedError('Sign in again', { status: 401 }))
  await wait(3)
  expect(refused.heard).toEqual([expect.any(RefusedError)])
  const failed = fail(new ApiError('Busy', { status: 500 }))
  await wait(50)
  expect(failed.heard).toContainEqual(expect.any(UnheardAnswer))
  // Both later presses sent the one write again, and neither failure took it off the list: a
  // refusal of the repeat says nothing about the first call.
  expect((await open()).filter(({ about }) => about.includes('refused again'))).toHaveLength(1)
})

test('records that may not be read are asked for rarely, and not without end', async () => {
  press('unreadable')
  await wait(50)
  const [write] = (await open()).filter(({ about }) => about.includes('unreadable'))
  if (!write) throw new Error('No write')
  read = () => Promise.reject(new RefusedError('Not yours', { status: 403 }))
  readsBegun = 0
  const end = findEnd(KIND, write as OpenWrite<Note>, Date.now() + 3_600_000)
  // The expectation is attached before the clock moves, so the rejection finds a handler when it
  // comes.
  await Promise.all([expect(end).rejects.toBeInstanceOf(UnheardAnswer), wait(3_600)])
  expect(readsBegun).toBeLessThan(30)
})

test('one that was answered takes no record from the next that looks the same', async () => {
  press('just before', async () => 'first')
  await wait(1)
  records = [
    { name: 'first', answer: 'first' },
    { name: 'second', answer: 'second' },
  ]
  // Its `known` becomes ['first'] from the write that was answered, which leaves 'second' as the
  // one new record.
  const second = press('just before')
  await wait(1)
  expect(second.heard).toEqual(['second'])
})

test('of two that look the same, one record tells of one', async () => {
  const kind = { ...KIND, repeats: true as const }
  const first = press('twins', undefined, { kind })
  const second = press('twins', undefined, { kind })
  await wait(1)
  records = [{ name: 'only one', answer: 'done' }]
  await wait(50)
  const ends = [first, second].map(({ heard }) => heard[heard.length - 1])
  expect(ends).toEqual(['done', expect.any(UnheardAnswer)])
})

test('what waits while its player signs out stays here', async () => {
  let answer = (_isMeant: boolean) => {}
  press('sign-out')
  await wait(3)
  mockAsk.mockImplementation(() => new Promise(resolve => (answer = resolve)))
  const second = press('sign-out', async () => 'sent')
  await wait(3)
  await APIOverrides.logoutApp()
  // Even a yes comes too late: the session is checked again after the question, before anything is
  // sent.
  answer(true)
  await wait(1)
  expect(second.send).not.toHaveBeenCalled()
  expect(second.heard).toEqual([expect.any(NothingDone)])
})

test('only the very same payment takes the key of one that is open', async () => {
  const kind = { ...KIND, hasKey: true as const }
  press('another amount', undefined, { kind })
  await wait(3)
  // The key is shared only if the whole trail is equal. Here `text` differs, so this is another
  // payment about the same, and the player is asked.
  const trail = { to: 'another amount', text: 'for $50' }
  const second = press('another amount', async () => 'sent', { kind, trail })
  await wait(1)
  expect(mockAsk).toHaveBeenCalledTimes(1)
  expect(second.send).not.toHaveBeenCalled()
})

test('two quick taps are two stakes, and a later one is asked about', async () => {
  const kind = { ...KIND, repeats: true as const }
  press('quick', undefined, { kind })
  const quick = press('quick', undefined, { kind })
  await wait(2)
  expect(quick.send).toHaveBeenCalled()
  // Two seconds after the others, beyond the one second that counts as quick taps. Both earlier
  // writes are open, yet they make one question.
  press('quick', undefined, { kind })
  await wait(1)
  expect(mockAsk).toHaveBeenCalledTimes(1)
})

test('an answer that says nothing is looked into, and one without a yes or a no stays open', async () => {
  const empty = press('empty', async () => undefined as never)
  await wait(1)
  expect(empty.heard).toEqual([])
  press('undecided', async () => 'approve it', { kind: { ...KIND, isUndecided: () => true } })
  await wait(1)
  expect(await open()).toContainEqual(
    expect.objectContaining({ about: expect.stringMatching('undecided'), isTold: true }),
  )
})

test('once it is certain that nothing was done, the next leaves without a question', async () => {
  press('again', () => Promise.reject(new ApiError('Busy', { status: 500 })))
  await wait(20)
  const second = press('again', async () => 'second')
  await wait(1)
  expect(mockAsk).not.toHaveBeenCalled()
  expect(second.heard).toEqual(['second'])
})

test('the records of the next player tell nothing of it', async () => {
  const { heard } = press('next player')
  await wait(2)
  await APIOverrides.logoutApp()
  // With `known` empty, this record would pass for the write's own if it were still looked up
  // after the sign-out.
  records = [{ name: 'theirs', answer: 'theirs' }]
  await wait(50)
  expect(heard).toContainEqual(new UnheardAnswer('Look there.'))
  expect(heard).not.toContain('theirs')
})

test('what is answered after its player has gone is told to them alone, at their return', async () => {
  const { heard } = press(
    'too late',
    () => new Promise(resolve => setTimeout(resolve, 2_000, 'placed')),
  )
  await wait(1)
  await APIOverrides.logoutApp()
  await wait(5)
  // The answer comes after 2 seconds and ends the wait before the notice of silence is due at 3,
  // so this is all that is heard.
  expect(heard).toEqual([new UnheardAnswer('Look there.')])
  const left = (await open()).find(({ about }) => about.includes('too late'))
  expect(left).toMatchObject({ isSending: false })
  // Left unset on purpose of the rule that a player who is gone has heard nothing: whoever looks
  // on later still has to tell them.
  expect(left?.isTold).toBeUndefined()
})
