import { APIOverrides, RefusedError, UnansweredError } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { UnheardAnswer, useWrite } from '@quorvex/frame/writes'
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'

type Options = Partial<Parameters<typeof useWrite<string, string>>[0]>

function renderWrite(options: Options = {}) {
  const answers: { text: string; answer: () => void; refuse: () => void }[] = []
  const queryClient = makeQueryClient()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(
    () =>
      useWrite<string, string>({
        mutationFn: text =>
          new Promise<string>((resolve, reject) =>
            answers.push({
              text,
              answer: () => resolve(text),
              refuse: () => reject(new Error('No')),
            }),
          ),
        meta: { silent: true },
        ...options,
      }),
    { wrapper },
  )
  // What stands on the screen when a finger comes down twice: the same drawing.
  const { mutate } = result.current
  const press = (text: string) => act(async () => mutate(text))
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
  return { result, answers, press, wait, sent: () => answers.map(({ text }) => text) }
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const FRAME_MS = 20

test('one press is one write, until the next can be made on what its answer changed', async () => {
  const { answers, press, wait, sent } = renderWrite()
  await press('Join')
  await press('anything else, while that is on its way')
  await act(async () => answers[0]?.answer())
  await press('anything, before the answer could be seen')
  expect(sent()).toEqual(['Join'])
  await wait(FRAME_MS)
  await press('Leave')
  expect(sent()).toEqual(['Join', 'Leave'])
})

test('what was refused can be tried again as soon as the refusal shows', async () => {
  const { answers, press, wait, sent } = renderWrite()
  await press('Join')
  await act(async () => answers[0]?.refuse())
  await press('Join')
  await wait(FRAME_MS)
  await press('Join')
  expect(sent()).toEqual(['Join', 'Join'])
})

test('a list sends for each of its rows, but for each once', async () => {
  const { press, sent } = renderWrite({ itemOf: row => row })
  for (const row of ['a', 'b', 'a']) await press(row)
  expect(sent()).toEqual(['a', 'b'])
})

test('a switch sends every press', async () => {
  const { press, sent } = renderWrite({ repeats: true })
  for (const choice of ['on', 'off', 'on']) await press(choice)
  expect(sent()).toEqual(['on', 'off', 'on'])
})

test.each([
  ['a lost answer', new UnansweredError('Network Error'), UnheardAnswer],
  ['a refusal', new RefusedError('Too late', { status: 409 }), RefusedError],
])('after %s a write is only called failed when it is', async (_case, failure, told) => {
  jest.useRealTimers()
  const { result } = renderWrite({
    mutationFn: () => Promise.reject(failure),
    meta: { changes: 'follow' },
  })
  act(() => result.current.mutate('Join'))
  await waitFor(() => expect(result.current.error).toBeInstanceOf(told))
})

test.each(['answer', 'refuse'] as const)(
  'once its player is gone, an %s changes nobody’s records',
  async end => {
    const write = jest.fn()
    const options = { onSuccess: write, onError: write, onSettled: jest.fn() }
    const { answers, press } = renderWrite(options)
    await press('Cancel')
    await APIOverrides.logoutApp()
    await act(async () => answers[0]?.[end]())
    expect(options.onSettled).toHaveBeenCalled()
    expect(write).not.toHaveBeenCalled()
  },
)
