import { APIOverrides } from '@quorvex/api'
import { ThemeProvider, ToastProvider } from '@quorvex/ui'
import { MutationObserver, QueryObserver } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react-native'
import { makeQueryClient } from './queryClient'

const TROUBLE = /^We’re having trouble reaching Quorvex\./

const showApp = () =>
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )

// The first test here: an app comes only once.
test('what failed while the app was on its way is told when it is here', async () => {
  jest.useFakeTimers()
  const queryFn = () => Promise.reject(new Error('Down.'))
  await makeQueryClient().prefetchQuery({ queryKey: ['board'], queryFn, retry: false })
  jest.advanceTimersByTime(5_000)
  jest.useRealTimers()
  showApp()
  expect(screen.getByText(TROUBLE)).toBeTruthy()
})

test('what is on the screen without an answer asks again by itself until there is one', async () => {
  jest.useFakeTimers()
  const queryClient = makeQueryClient()
  const queryFn = jest.fn<Promise<string>, []>().mockRejectedValue(new Error('Down.'))
  const board = new QueryObserver(queryClient, { queryKey: ['board'], queryFn })
  const leave = board.subscribe(() => undefined)
  await jest.advanceTimersByTimeAsync(60_000)
  // Each device asks at moments of its own, and has no failure while it does.
  while (!board.getCurrentResult().isLoadingError) await jest.advanceTimersByTimeAsync(500)
  queryFn.mockResolvedValue('Here.')
  await jest.advanceTimersByTimeAsync(25_000)
  expect(board.getCurrentResult().data).toBe('Here.')
  leave()
  queryClient.clear()
  jest.useRealTimers()
})

test('trying again takes the earlier failure of the same thing away, and nothing else', async () => {
  showApp()
  const client = makeQueryClient()
  const write = (
    errorTitle: string | undefined,
    answer: () => Promise<unknown>,
    subject?: string,
  ) =>
    act(async () => {
      const meta = { success: 'Done.', errorTitle, subject, changes: 'challenge' as const }
      const write = new MutationObserver(client, { mutationFn: answer, meta })
      await write.mutate().catch(() => undefined)
    })
  const refused = () => Promise.reject(new Error('No.'))
  const done = () => Promise.resolve()

  await write("Couldn't sign you in", refused, 'signIn')
  await write("Couldn't save", refused)
  await write("That code didn't work", done, 'signIn')
  expect(screen.queryByText("Couldn't sign you in — No.")).toBeNull()
  expect(screen.getByText("Couldn't save — No.")).toBeTruthy()

  await write("Couldn't save", done)
  expect(screen.queryByText("Couldn't save — No.")).toBeNull()
  expect(screen.getAllByText('Done.')).toHaveLength(2)

  // Without a title it is known by what it changes.
  await write(undefined, refused)
  expect(screen.getByText('No.')).toBeTruthy()
  await write(undefined, done)
  expect(screen.queryByText('No.')).toBeNull()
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
