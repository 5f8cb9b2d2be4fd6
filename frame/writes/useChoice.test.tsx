/*
 * Checks how quick choices about one record are shown, sent and settled, by rendering `useChoice`
 * beside the query that shows the record. The service is simulated by one variable, `kept`: a send
 * stays open until the test names its fate, and a read normally answers with what `kept` holds.
 * Timers are fake, so the wait of `LONGEST_CALL_MS` takes no real time.
 */
import { APIOverrides, LONGEST_CALL_MS, RefusedError, UnansweredError } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { useChoice } from '@quorvex/frame/writes'
import { toast } from '@quorvex/ui'
import { QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'

type Settings = { seenBy: string; sounds: string }
type Change = Partial<Settings>

const BEFORE: Settings = { seenBy: 'friends', sounds: 'on' }
const QUERY_KEY = ['settings', 'me'] as const

/** What becomes of a choice that was sent. */
const FATES = {
  done: { isDone: true, failure: undefined },
  refused: { isDone: false, failure: new RefusedError('No') },
  'done, unheard': { isDone: true, failure: new UnansweredError('Network Error') },
  'lost on the way': { isDone: false, failure: new UnansweredError('Network Error') },
}

/** Until the screen shows what came of it. */
const drawn = (run: () => void) =>
  act(async () => {
    run()
    // TanStack Query passes its updates on by a timer, so unless the fake clock moves, the hook
    // still returns what it had before the step.
    await jest.advanceTimersByTimeAsync(10)
  })

/** A service that answers when the test says so, and the screen that shows what it has. */
async function openSettings(waits?: () => boolean) {
  let kept = BEFORE
  const sent: Change[] = []
  // Each send puts its own settling function here, so a fate goes to the latest one sent. That is
  // enough because the hook sends one at a time.
  let answer = (_fate: keyof typeof FATES) => {}
  const send = (change: Change) =>
    new Promise<void>((resolve, reject) => {
      sent.push(change)
      answer = fate => {
        const { isDone, failure } = FATES[fate]
        // Stored before the promise settles, so a change whose answer is lost is already there
        // when the hook reads to see whether it was made.
        if (isDone) kept = { ...kept, ...change }
        if (failure) reject(failure)
        else resolve()
      }
    })
  const read = jest.fn(async () => kept)
  const queryClient = makeQueryClient()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(
    () => ({
      shown: useQuery({ queryKey: QUERY_KEY, queryFn: read }).data,
      choose: useChoice<Settings, Change>({
        queryKey: QUERY_KEY,
        read,
        send,
        apply: (settings, change) => ({ ...settings, ...change }),
        waits,
        // `seenBy` and `sounds` count as separate items: a later press on one doesn't make a
        // waiting press on the other outdated.
        itemOf: change => Object.keys(change),
        changes: 'setting',
        meta: { success: 'Saved', errorTitle: 'Not saved' },
      }).mutate,
    }),
    { wrapper },
  )
  // The hook takes up only cache entries that have data, so a press before the first read would
  // have nothing to show in.
  await waitFor(() => expect(result.current.shown).toEqual(BEFORE))
  return {
    sent,
    read,
    shown: () => result.current.shown,
    kept: () => kept,
    // Changes the service alone: the screen learns of it by its next read.
    doLate: (change: Change) => {
      kept = { ...kept, ...change }
    },
    press: (change: Change) => drawn(() => result.current.choose(change)),
    answer: (fate: keyof typeof FATES) => drawn(() => answer(fate)),
    readAnew: () => act(() => queryClient.refetchQueries({ queryKey: QUERY_KEY })),
    beginReading: () => void queryClient.refetchQueries({ queryKey: QUERY_KEY }),
  }
}

const told = { success: jest.spyOn(toast, 'success'), error: jest.spyOn(toast, 'error') }
beforeEach(() => {
  jest.useFakeTimers()
  told.success.mockClear()
  told.error.mockClear()
})
afterEach(() => jest.useRealTimers())

const all = { seenBy: 'all' }
const none = { seenBy: 'none' }
const quiet = { sounds: 'off' }

// Each row gives the presses, the fates in order of sending, what is sent, what differs from
// `BEFORE` at the end, and the toast. With all, none, all, none, the first is under way while
// three wait; the middle two are outdated when their turn comes, so two sends need two fates. A
// refused first choice raises no error if a later press replaces it.
test.each<[string, Change[], (keyof typeof FATES)[], Change[], Change, 'success' | 'error']>([
  ['one press', [all], ['done'], [all], all, 'success'],
  ['a second thought', [all, none], ['done', 'done'], [all, none], none, 'success'],
  ['many quick ones', [all, none, all, none], ['done', 'done'], [all, none], none, 'success'],
  ['the first refused', [all, none], ['refused', 'done'], [all, none], none, 'success'],
  ['the last refused', [all, none], ['done', 'refused'], [all, none], all, 'error'],
  ['all refused', [all, none], ['refused', 'refused'], [all, none], {}, 'error'],
  ['two things', [all, quiet], ['refused', 'done'], [all, quiet], quiet, 'error'],
  ['an answer lost', [all], ['done, unheard'], [all], all, 'success'],
  ['a press lost', [all], ['lost on the way'], [all], {}, 'error'],
])('%s: the last press stands, or what the service has', async (...row) => {
  const [, presses, fates, sent, outcome, telling] = row
  const settings = await openSettings()
  let chosen = BEFORE
  for (const change of presses) {
    await settings.press(change)
    chosen = { ...chosen, ...change }
    // Nothing has been answered yet, so this shows the waiting presses laid over the known record.
    expect(settings.shown()).toEqual(chosen)
  }
  for (const fate of fates) await settings.answer(fate)
  expect(settings.sent).toEqual(sent)
  await waitFor(() => expect(settings.shown()).toEqual({ ...BEFORE, ...outcome }))
  expect(settings.kept()).toEqual(settings.shown())
  expect(told[telling]).toHaveBeenCalled()
})

test('what waits for its turn while its player signs out is never sent', async () => {
  const settings = await openSettings()
  await settings.press(all)
  await settings.press(quiet)
  // The record of choices ends with the session, so the next press begins a new one. When `quiet`
  // gets its turn, it isn't in that record and is skipped, while `none` is sent.
  await APIOverrides.logoutApp()
  await settings.press(none)
  await settings.answer('done')
  expect(settings.sent).toEqual([all, none])
})

test('what is read meanwhile never brings an older choice back', async () => {
  const settings = await openSettings()
  await settings.press(all)
  await settings.press(none)
  // The service still has `BEFORE` here; the hook takes that as the known answer and lays both
  // waiting choices over it again.
  await settings.readAnew()
  expect(settings.shown()).toEqual({ ...BEFORE, ...none })

  // Asked before the first was done, and answered after it.
  let answerRead = () => {}
  settings.read.mockImplementationOnce(
    () =>
      new Promise(resolve => {
        answerRead = () => resolve(BEFORE)
      }),
  )
  settings.beginReading()
  await settings.answer('done')
  // The success of the first choice has cancelled this read, so its old answer is dropped. Were it
  // taken as known, the refusal below would bring back `friends` instead of `all`.
  await drawn(answerRead)
  expect(settings.shown()).toEqual({ ...BEFORE, ...none })
  await settings.answer('refused')
  expect(settings.shown()).toEqual({ ...BEFORE, ...all })
})

test('a choice that got lost and is done after a later one shows as soon as it can be known', async () => {
  const settings = await openSettings()
  await settings.press(all)
  await settings.press(none)
  // The read after the loss doesn't find the choice, but the record notes that it may still
  // arrive. This leads to a second read after the last choice is settled.
  await settings.answer('lost on the way')
  await settings.answer('done')
  settings.doLate(all)
  expect(settings.shown()).toMatchObject(none)
  // The second read is due `LONGEST_CALL_MS` after the last choice was settled; the extra 10 ms
  // let its answer reach the screen.
  await act(() => jest.advanceTimersByTimeAsync(LONGEST_CALL_MS + 10))
  expect(settings.shown()).toMatchObject(all)
})

test('a choice that counts only once it is saved doesn’t show before, nor when it is refused', async () => {
  // With `waits` true for every change, a press leaves the shown record alone, and only a
  // successful send applies it.
  const settings = await openSettings(() => true)
  for (const [fate, shown] of [
    ['refused', BEFORE],
    ['done', { ...BEFORE, ...all }],
  ] as const) {
    await settings.press(all)
    expect(settings.shown()).toEqual(BEFORE)
    await settings.answer(fate)
    expect(settings.shown()).toEqual(shown)
  }
})

test('a refusal shows what the service has, also when it can’t be read just then', async () => {
  const settings = await openSettings()
  await settings.press(all)
  // All reads fail from here on, so `BEFORE` can come only from the answer the hook noted at the
  // press.
  settings.read.mockRejectedValue(new UnansweredError('Network Error'))
  await settings.answer('refused')
  expect(settings.shown()).toEqual(BEFORE)
})
