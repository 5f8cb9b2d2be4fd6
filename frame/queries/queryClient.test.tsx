import { APIOverrides } from '@quorvex/api'
import { ThemeProvider, ToastProvider, toast } from '@quorvex/ui'
import { MutationObserver, QueryObserver } from '@tanstack/react-query'
import { act, render, screen, waitFor } from '@testing-library/react-native'
import { makeQueryClient } from './queryClient'

const TROUBLE = /^We’re having trouble reaching Quorvex\./

const showApp = () =>
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )

test('reads that fail together give one notice, and it comes again after a minute at the earliest', async () => {
  jest.useFakeTimers()
  const error = jest.spyOn(toast, 'error')
  const client = makeQueryClient()
  const fail = (name: string, silent = false) =>
    client.prefetchQuery({
      queryKey: ['board', name],
      queryFn: () => Promise.reject(new Error('Down.')),
      retry: false,
      meta: { silent },
    })
  const told = async (afterMs: number) => {
    await jest.advanceTimersByTimeAsync(afterMs)
    return error.mock.calls.length
  }
  await fail('secret', true)
  expect(await told(1_000)).toBe(0)
  for (const name of ['league', 'contest', 'popular']) await fail(name)
  expect(await told(799)).toBe(0)
  expect(await told(1)).toBe(1)
  expect(error).toHaveBeenCalledWith(expect.stringMatching(TROUBLE))

  await fail('late')
  expect(await told(60_000)).toBe(1)
  await fail('late')
  expect(await told(800)).toBe(2)
  error.mockRestore()
  jest.useRealTimers()
})

test('what every screen shows is read again as soon as the service answers anything', async () => {
  const client = makeQueryClient()
  const queryKey = ['reference', 'leagues'] as const
  const readLeagues = jest.fn().mockRejectedValueOnce(new Error('Down.')).mockResolvedValue('Here')
  const shown = new QueryObserver(client, {
    queryKey,
    queryFn: readLeagues,
    retry: false,
    meta: { silent: true },
  })
  const stop = shown.subscribe(() => undefined)
  await waitFor(() => expect(shown.getCurrentResult().isError).toBe(true))
  await client.prefetchQuery({ queryKey: ['board', 'popular'], queryFn: async () => 'Prices' })
  await waitFor(() => expect(shown.getCurrentResult().data).toBe('Here'))
  stop()
  client.clear()
})

test.each([
  [{ errorTitle: "Couldn't save" }, "Couldn't save — No."],
  [{}, 'No.'],
  [{ errorTitle: "Couldn't save", silent: true }, undefined],
  [{ showsRefusal: true }, undefined],
])('a write with %j that fails says %p', async (meta, words) => {
  const error = jest.spyOn(toast, 'error')
  const mutationFn = () => Promise.reject(new Error('No.'))
  const write = new MutationObserver(makeQueryClient(), { mutationFn, meta })
  await write.mutate().catch(() => undefined)
  expect(error.mock.calls).toEqual(words === undefined ? [] : [[words]])
  error.mockRestore()
})

test('what becomes of a write is told to nobody but the player who pressed', async () => {
  showApp()
  const write = (success: string, endsSession?: boolean) => {
    const mutationFn = () => APIOverrides.logoutApp()
    const meta = { success, endsSession }
    return act(() => new MutationObserver(makeQueryClient(), { mutationFn, meta }).mutate())
  }
  await write('Password updated.')
  await write('Signed out.', true)
  expect(screen.queryByText('Password updated.')).toBeNull()
  expect(screen.getByText('Signed out.')).toBeTruthy()
})
