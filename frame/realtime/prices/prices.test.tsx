/*
 * Tests how prices get from quotes, requests and pushes into the price store, and from there to
 * the components that show them. The store and the stream run against a fake socket and a mocked
 * price request, so a test decides when an answer or a push arrives. Timers are fake, and the
 * outcomes that screens watch are only reported in the next frame. After mounting, rerendering or
 * unmounting, a test therefore has to await `nextFrame` before it looks at requests or socket
 * messages.
 */
import type { PriceQuote } from '@quorvex/api'
import { act, cleanup, render, renderHook, screen } from '@testing-library/react-native'
import { Text } from 'react-native'
import { FakeWebSocket } from '../socket/fakeWebSocket'
import { usePrice, usePriceStore, useWatchPrices } from './priceStore'
import { usePriceStream } from './priceStream'

const mockGetPrices = jest.fn<Promise<{ prices: PriceQuote[] }>, [string[]]>()

jest.mock('@quorvex/api', () => ({
  readJson: JSON.parse,
  APIOverrides: { getEndpoints: () => ({ WS_SVC_API: 'ws://service' }) },
  // Jest hoists this factory above the imports, where `mockGetPrices` has no value yet. The arrow
  // function reads it only when prices are requested.
  getPricesForHashes: (hashes: string[]) => mockGetPrices(hashes),
}))
jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ ready: true }) }))
jest.mock('@quorvex/frame/queries', () => ({ useOnForeground: () => undefined }))

beforeEach(() => {
  jest.useFakeTimers()
  jest.spyOn(console, 'log').mockImplementation(() => undefined)
  FakeWebSocket.install()
  // The reset also drops one-time answers that an earlier test has queued but not used.
  mockGetPrices.mockReset().mockResolvedValue({ prices: [] })
})

// Unmounting changes the watched outcomes, which the store only reports in the next frame.
afterEach(() => {
  cleanup()
  jest.advanceTimersByTime(20)
})

const nextFrame = () => act(async () => jest.advanceTimersByTime(20))
const apply = (...quotes: PriceQuote[]) => usePriceStore.getState().apply(quotes)
const priceOf = (hash: string) => usePriceStore.getState().prices.get(hash)

const renders: string[] = []

function Cell({ hash }: { hash: string }) {
  const text = `${hash} ${usePrice(hash)?.best_price}`
  renders.push(text)
  return <Text>{text}</Text>
}

test('a frame re-renders each component with a changed price once, and no others', async () => {
  render(
    <>
      <Cell hash="a" />
      <Cell hash="b" />
      <Cell hash="c" />
    </>,
  )
  apply({ order_context_hash: 'a', best_price: 0.1 }, { order_context_hash: 'b', best_price: 0.2 })
  await nextFrame()

  // Forgets the renders of the mount and of the first prices. After this, `a` goes from 0.11 to
  // 0.6 in 50 steps, `b` gets an equal price 50 times and `c` gets none, so a single render of `a`
  // may remain.
  renders.length = 0
  for (let cents = 11; cents <= 60; cents += 1) {
    apply({ order_context_hash: 'a', best_price: cents / 100 })
    apply({ order_context_hash: 'b', best_price: 0.2 })
  }
  await nextFrame()
  expect(renders).toEqual(['a 0.6'])
  expect(screen.getByText('a 0.6')).toBeTruthy()
})

test('a quote without a bid removes the earlier bid', () => {
  apply({ order_context_hash: 'd', best_price: 0.5, best_bid: 0.4 })
  // A quote replaces the earlier one as a whole. If the two were merged, the bid of 0.4 would stay
  // beside the new price.
  apply({ order_context_hash: 'd', best_price: 0.6 })
  expect(priceOf('d')).toMatchObject({ best_price: 0.6, best_bid: undefined })
})

test('the socket subscribes to the outcomes that all screens watch together', async () => {
  renderHook(() => usePriceStream())
  const board = renderHook(() => useWatchPrices(['y', 'x', 'x', undefined]))
  const ticket = renderHook(() => useWatchPrices(['x', 'z']))
  await nextFrame()
  FakeWebSocket.latest.accept()
  // Duplicates and undefined drop out of the merged list, and the rest is sorted. When the ticket
  // unmounts, only `z` goes, because the board still watches `x`.
  expect(FakeWebSocket.latest.newMessages()).toEqual(['JOIN_PRICES x,y,z'])

  ticket.unmount()
  await nextFrame()
  board.unmount()
  await nextFrame()
  expect(FakeWebSocket.latest.newMessages()).toEqual(['JOIN_PRICES x,y', 'LEAVE_PRICES'])
})

test('prices of new outcomes are fetched 500 at a time, and a failed part again with the next outcomes', async () => {
  const hashes = Array.from({ length: 1_200 }, (_, place) => `h${1_000 + place}`)
  mockGetPrices
    .mockResolvedValueOnce({ prices: [{ order_context_hash: 'h1000', best_price: 0.3 }] })
    .mockRejectedValueOnce(new Error('Unable to get prices'))
  renderHook(() => usePriceStream())
  const screens = renderHook(useWatchPrices, { initialProps: hashes })
  await nextFrame()
  screens.rerender([...hashes, 'new'])
  await nextFrame()
  // The first three requests split the 1,200 hashes. The second one fails, so the next change asks
  // for its 500 again, and for `new` separately. The third part isn't repeated, although its
  // answer held no prices.
  expect(mockGetPrices.mock.calls.map(([asked]) => asked.length)).toEqual([500, 500, 200, 500, 1])
  expect(priceOf('h1000')?.best_price).toBe(0.3)
})

test('prices whose request fails are fetched again, even if other outcomes were added meanwhile', async () => {
  let fail = () => {}
  mockGetPrices.mockReturnValueOnce(
    new Promise((_resolve, reject) => (fail = () => reject(new Error()))),
  )
  renderHook(() => usePriceStream())
  const screens = renderHook(useWatchPrices, { initialProps: ['first'] })
  await nextFrame()
  screens.rerender(['first', 'second'])
  await nextFrame()
  await act(async () => fail())
  await act(async () => jest.advanceTimersByTimeAsync(20_000))
  // Leaves out the request for `second` alone. A retry that asked for both outcomes together would
  // still be found here, and would fail the comparison.
  const requests = mockGetPrices.mock.calls.filter(([asked]) => asked.includes('first'))
  expect(requests).toEqual([[['first']], [['first']]])
})

test('a price that is pushed during a fetch isn’t replaced by the older response', async () => {
  let answer: (prices: { prices: PriceQuote[] }) => void = () => undefined
  mockGetPrices.mockReturnValue(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  renderHook(() => usePriceStream())
  renderHook(() => useWatchPrices(['moving', 'still']))
  await nextFrame()
  FakeWebSocket.latest.accept()
  FakeWebSocket.latest.push({
    type: 'V2_PRICES',
    prices: [{ order_context_hash: 'moving', best_price: 0.7 }],
  })
  await act(async () =>
    answer({
      prices: [
        { order_context_hash: 'moving', best_price: 0.5 },
        { order_context_hash: 'still', best_price: 0.5 },
      ],
    }),
  )
  // `still` proves that the late response isn't dropped as a whole: only the outcome that was
  // pushed in the meantime keeps its price.
  expect([priceOf('moving')?.best_price, priceOf('still')?.best_price]).toEqual([0.7, 0.5])
})
