/*
 * Checks when `useWrite` sends, queues or drops a press, and which callbacks and toasts follow the
 * response. `renderWrite` holds each request open until the test accepts or refuses it, so the
 * order of presses, responses, sign-outs and page changes is exact. Time is faked too, because
 * `useWrite` waits a frame before it accepts a repeated press and pauses before it reports a
 * failure. The locks and the latest errors live outside the components and outlast a test, so
 * tests that depend on them need items or mutation keys of their own.
 */
import { APIOverrides, RefusedError, UnansweredError } from '@quorvex/api'
import { setCurrentPageGetter } from '@quorvex/frame/pageCheck'
import { makeQueryClient } from '@quorvex/frame/queries'
import { NotSentError, sendPayment, UnknownResultError, useWrite } from '@quorvex/frame/writes'
import { ConfirmDialog, Sheet, ThemeProvider, ToastProvider, toast } from '@quorvex/ui'
import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, renderHook, screen, waitFor } from '@testing-library/react-native'
import type { ReactNode } from 'react'

/**
 * Partial, so that a test names only the options it is about and `renderWrite` fills in the rest.
 */
type Options = Partial<Parameters<typeof useWrite<string, string>>[0]>

/**
 * Each call has its own query client and its own hook, so two calls behave like two separate
 * components. The given options replace the defaults whole: `meta: {}` also removes `silent`,
 * which lets the error toasts appear.
 */
function renderWrite(options: Options = {}) {
  // In the order of sending, not of pressing: a queued press is added only when its turn comes. It
  // stays empty if a test passes its own `mutationFn`.
  const requests: { text: string; accept: () => void; refuse: () => void }[] = []
  const queryClient = makeQueryClient()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(
    () =>
      useWrite<string, string>({
        mutationFn: text =>
          new Promise<string>((resolve, reject) =>
            requests.push({
              text,
              accept: () => resolve(text),
              refuse: () => reject(new Error('No')),
            }),
          ),
        meta: { silent: true },
        ...options,
      }),
    { wrapper },
  )
  // Two quick taps both call the `mutate` of the same render.
  const { mutate } = result.current
  // The async `act` lets pending promises run, so an unqueued request has reached `requests` when
  // this returns. It doesn't wait for the response, because `mutate` returns nothing.
  const press = (text: string) => act(async () => mutate(text))
  // The async variant also runs promise callbacks between timers. The steps after a failure need
  // that, since they continue from a promise once the pause is over.
  const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
  return {
    result,
    requests,
    press,
    wait,
    wrapper,
    sentRequests: () => requests.map(({ text }) => text),
  }
}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

/**
 * Slightly more than one frame at 60 Hz (about 16.7 ms), so a callback of `requestAnimationFrame`
 * has run after this wait.
 */
const ONE_FRAME_MS = 20
/**
 * Must be at least as long as the pause of the same name in `useWrite`, or the checks run before
 * the callbacks of a failure.
 */
const RENDER_MS = 50

test('a repeated press for the same request is ignored until the page has rendered the first response', async () => {
  const { requests, press, wait, sentRequests } = renderWrite()
  await press('Join')
  await press('Join')
  await act(async () => requests[0]?.accept())
  // Ignored although the response is there: the press before is forgotten only in the next frame.
  await press('Join')
  expect(sentRequests()).toEqual(['Join'])
  await wait(ONE_FRAME_MS)
  await press('Join')
  expect(sentRequests()).toEqual(['Join', 'Join'])
})

let itemCount = 0
/** Options whose item is different in each test, so that tests don't wait for each other. */
const ownItem = () => {
  // Taken once per call and not inside `itemOf`, so that all presses of a test, and both
  // components that share these options, mean the same item.
  const item = itemCount++
  return { itemOf: () => item }
}

test('another choice for the same item is sent after the one before has ended, so the last choice wins', async () => {
  const { requests, press, sentRequests } = renderWrite(ownItem())
  // The second "on" differs from the latest press, "off", so it is queued. The third equals the
  // latest press and is dropped, which leaves three requests.
  for (const choice of ['on', 'off', 'on', 'on']) await press(choice)
  expect(sentRequests()).toEqual(['on'])
  await act(async () => requests[0]?.accept())
  expect(sentRequests()).toEqual(['on', 'off'])
  // A refusal must free the queue just as a success does, or the last choice would never be sent.
  await act(async () => requests[1]?.refuse())
  expect(sentRequests()).toEqual(['on', 'off', 'on'])
})

test('two components that change the same item send their requests in the order of the presses', async () => {
  // The lock's key combines `changes` with the item, so both components need the same two values
  // to wait for each other.
  const options = { ...ownItem(), meta: { silent: true, changes: 'setting' } } as const
  const [one, other] = [renderWrite(options), renderWrite(options)]
  await one.press('Everyone')
  await other.press('Nobody')
  expect(other.sentRequests()).toEqual([])
  await act(async () => one.requests[0]?.accept())
  expect(other.sentRequests()).toEqual(['Nobody'])
})

test('a list sends the requests of different rows at once, but ignores repeated presses in one row', async () => {
  const { press, sentRequests } = renderWrite()
  // Without `itemOf`, the request itself is the item: "a" and "b" don't wait for each other, and
  // the second "a" repeats the first.
  for (const row of ['a', 'b', 'a']) await press(row)
  expect(sentRequests()).toEqual(['a', 'b'])
})

test('a payment is still pending when its page is opened again', async () => {
  const { press, wrapper } = renderWrite({ paymentMode: 'once', mutationKey: ['wager', '7'] })
  await press('$5')
  // Shares the wrapper, and so the query client, with the payment. This hook sends nothing itself,
  // so it can only be pending through the mutation key.
  const reopened = (mutationKey: string[]) =>
    renderHook(() => useWrite({ mutationFn: async () => 'never', mutationKey }), { wrapper })
  expect(reopened(['wager', '7']).result.current.isPending).toBe(true)
  expect(reopened(['wager', '8']).result.current.isPending).toBe(false)
})

test.each([
  ['once', ['$5']],
  ['each', ['$5', '$5', '$10']],
] as const)(
  'a payment with the mode "%s" is sent at once or ignored',
  async (paymentMode, paid) => {
    const { requests, press, sentRequests } = renderWrite({ paymentMode })
    // With "once", all stakes count as one item, so even the different "$10" is dropped while "$5"
    // waits. With "each", the repeated "$5" is a second payment.
    for (const stake of ['$5', '$5', '$10']) await press(stake)
    expect(sentRequests()).toEqual(paid)
    await act(async () => requests[0]?.accept())
    // Checked again after a response, because a queued payment would only be sent now.
    expect(sentRequests()).toEqual(paid)
  },
)

test('a queued request isn’t sent after its player has signed out', async () => {
  const { requests, press, sentRequests } = renderWrite(ownItem())
  await press('Everyone')
  await press('Nobody')
  await APIOverrides.logoutApp()
  // Frees the lock, so the turn of "Nobody" comes after the sign-out. Its sender was created at
  // the press and still belongs to the player who pressed.
  await act(async () => requests[0]?.accept())
  expect(sentRequests()).toEqual(['Everyone'])
})

test('a payment that waits for the location isn’t sent after its player has signed out', async () => {
  const send = jest.fn(async () => 'sent')
  let findLocation = () => {}
  const location = new Promise<void>(resolve => {
    findLocation = resolve
  })
  const { result, press } = renderWrite({
    // Waits before it sends, so the check for the signed-in player has to happen after the wait,
    // inside `sendPayment`.
    mutationFn: async (_order, sender) => {
      await location
      return sendPayment('buy', sender, send)
    },
  })
  await press('$5')
  await APIOverrides.logoutApp()
  await act(async () => findLocation())
  await waitFor(() => expect(result.current.error).toBeInstanceOf(NotSentError))
  expect(send).not.toHaveBeenCalled()
})

test('the toast of a refusal closes when the same item is accepted, and other toasts stay open', async () => {
  const { requests, press } = renderWrite({
    // The item is the team: "Rovers $5" and "Rovers $15" share "Rovers", so accepting the second
    // closes the toast of the first. "Foxes $5" has an item of its own.
    itemOf: bid => bid.split(' ')[0],
    meta: { errorTitle: (_failure, bid) => bid },
  })
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )
  for (const bid of ['Rovers $5', 'Foxes $5']) await press(bid)
  await act(async () => {
    for (const { refuse } of requests) refuse()
  })
  expect(screen.getAllByText(/No$/)).toHaveLength(2)
  await press('Rovers $15')
  await act(async () => requests[2]?.accept())
  expect(screen.getAllByText(/No$/)).toEqual([screen.getByText('Foxes $5 — No')])
})

test('the toast of a refusal closes even if the next request is sent after the page was reopened', async () => {
  const options = { mutationKey: ['bid', '7'], meta: {} }
  // The two hooks share no client or component state. Only the mutation key leads the second one
  // to the error of the first.
  const [before, after] = [renderWrite(options), renderWrite(options)]
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )
  await before.press('$5')
  await act(async () => before.requests[0]?.refuse())
  expect(screen.getByText('No')).toBeOnTheScreen()
  await after.press('$15')
  await act(async () => after.requests[0]?.accept())
  expect(screen.queryByText('No')).toBeNull()
})

test('the toast of a refused payment stays open when another payment goes through', async () => {
  const { requests, press } = renderWrite({ paymentMode: 'each', meta: {} })
  render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )
  for (const stake of ['Rovers $5', 'Foxes $5']) await press(stake)
  await act(async () => requests[0]?.refuse())
  await act(async () => requests[1]?.accept())
  expect(screen.getByText('No')).toBeOnTheScreen()
})

describe('after the response', () => {
  // The page that the getter below reports. Changing it is how a test leaves the form.
  let page = 'form'
  beforeEach(() => {
    page = 'form'
    setCurrentPageGetter(() => page)
    jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  })
  afterEach(() => setCurrentPageGetter(() => undefined))

  // What lies over the form during the press, drawn open or closed.
  const OVERLAYS = {
    page: () => null,
    sheet: (visible: boolean) => <Sheet visible={visible} onClose={() => undefined} />,
    question: (visible: boolean) => (
      <ConfirmDialog visible={visible} title="" onConfirm={jest.fn()} onCancel={jest.fn()} />
    ),
  }

  // Presses while the overlay is open, closes it, runs `meanwhile` and then lets the response
  // arrive. Returns the callbacks of the press, so that a test can see which of them ran.
  async function respond(
    end: 'accept' | 'refuse',
    meanwhile: () => void,
    overlay: keyof typeof OVERLAYS = 'page',
  ) {
    const draw = (visible: boolean) => <ThemeProvider>{OVERLAYS[overlay](visible)}</ThemeProvider>
    const shown = render(draw(true))
    const { requests, result, wait } = renderWrite({ meta: { silent: 'here' } })
    const after = { onSuccess: jest.fn(), onError: jest.fn(), onSuccessAnywhere: jest.fn() }
    await act(async () => result.current.mutate('Join', after))
    // The page is remembered one frame after the press. If `meanwhile` ran earlier, the new page
    // would count as the one where the press was made.
    await wait(ONE_FRAME_MS)
    // A sheet is closed and then opened again, while a question stays closed. The sheet is
    // therefore visible at the response, yet must count as closed since the press.
    for (const visible of [false, overlay === 'sheet']) shown.rerender(draw(visible))
    meanwhile()
    await act(async () => requests[0]?.[end]())
    await wait(RENDER_MS)
    return after
  }
  const stay = () => undefined
  const leave = () => {
    page = 'another'
  }

  test('the press’s callbacks run if the player is still on the page, even if a question was open in between', async () => {
    expect((await respond('accept', stay)).onSuccess).toHaveBeenCalled()
    expect((await respond('accept', stay, 'question')).onSuccess).toHaveBeenCalled()
    expect((await respond('refuse', stay)).onError).toHaveBeenCalled()
    expect(toast.error).not.toHaveBeenCalled()
  })

  test.each([
    ['on another page', leave, 'page'],
    ['in a sheet that was closed and opened again', stay, 'sheet'],
  ] as const)(
    'the success callback doesn’t run %s, but the form is still cleared',
    async (_place, meanwhile, overlay) => {
      const after = await respond('accept', meanwhile, overlay)
      expect(after.onSuccess).not.toHaveBeenCalled()
      expect(after.onSuccessAnywhere).toHaveBeenCalled()
    },
  )

  test('a refusal is shown in a toast if the player has left the form', async () => {
    expect((await respond('refuse', leave)).onError).not.toHaveBeenCalled()
    expect(toast.error).toHaveBeenCalledWith('No')
  })
})

test.each([
  [
    'a write without a response has an unknown result',
    new UnansweredError('Network Error'),
    UnknownResultError,
  ],
  ['a refused write has failed', new RefusedError('Too late', { status: 409 }), RefusedError],
])('%s', async (_case, failure, errorClass) => {
  // Replaces the fake timers from `beforeEach`, so that `waitFor` polls in real time.
  jest.useRealTimers()
  const { result } = renderWrite({
    mutationFn: () => Promise.reject(failure),
    meta: { changes: 'follow' },
  })
  act(() => result.current.mutate('Join'))
  await waitFor(() => expect(result.current.error).toBeInstanceOf(errorClass))
})

test.each(['accept', 'refuse'] as const)(
  'the callbacks of a write don’t run after its player has signed out (%s)',
  async end => {
    const write = jest.fn()
    // One mock serves success and failure, because neither may run. `onSettled` has its own, since
    // it must run even after the sign-out.
    const options = { onSuccess: write, onError: write, onSettled: jest.fn() }
    const { requests, press } = renderWrite(options)
    await press('Cancel')
    await APIOverrides.logoutApp()
    await act(async () => requests[0]?.[end]())
    expect(options.onSettled).toHaveBeenCalled()
    expect(write).not.toHaveBeenCalled()
  },
)
