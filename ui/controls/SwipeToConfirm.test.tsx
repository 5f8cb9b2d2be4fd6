/*
 * Tests the swipe control through the phone hook's gesture handlers, the browser hook's pointer
 * events, and the rendered component. The hooks run without a layout, so the helpers supply the
 * length of the track. Timers are faked, and `wait` must advance them before a delayed change can
 * be checked. Several cases make sure that one decision by the player can't send two orders.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native'
import { AccessibilityInfo, type PointerEvent } from 'react-native'
import { PointerType, State } from 'react-native-gesture-handler'
import { useSwipe } from '../motion/useSwipe'
import { useSwipe as useSwipeInBrowser } from '../motion/useSwipe.web'
import { ThemeProvider } from '../theme/ThemeProvider'
import { SwipeToConfirm } from './SwipeToConfirm'

const TRAVEL = 300

beforeEach(() => {
  jest.useFakeTimers()
})

/**
 * The asynchronous variant also lets pending promises settle, and `act` applies the state updates
 * that result.
 */
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

function renderSwipe(onConfirm: () => void) {
  const hook = renderHook(
    ({ loading }: { loading: boolean }) => useSwipe({ onConfirm, loading, disabled: false }),
    { initialProps: { loading: false } },
  )
  // Nothing measures the track here, so the distance that the thumb can move is set by hand.
  hook.result.current.travel.set(TRAVEL)
  return hook
}

type Swipe = ReturnType<typeof useSwipe>

/** Drags the thumb by this share of the track, and releases it. */
function drag({ gesture }: Swipe, share: number) {
  const { onBegin, onUpdate, onEnd } = gesture.handlers
  const at = (absoluteX: number) => ({
    absoluteX,
    absoluteY: 0,
    x: 0,
    y: 0,
    translationX: 0,
    translationY: 0,
    velocityX: 0,
    velocityY: 0,
    handlerTag: 1,
    numberOfPointers: 1,
    pointerType: PointerType.TOUCH,
    state: State.ACTIVE,
    oldState: State.BEGAN,
  })
  // Starts at 40 to check that the distance counts, not the position. A share of 0.8 ends at 40 +
  // 240 = 280. Measured from 0, that would be 93% of the track and would wrongly confirm.
  onBegin?.(at(40))
  onUpdate?.(at(40 + TRAVEL * share))
  onEnd?.(at(40 + TRAVEL * share), true)
}

// The threshold lies above 0.8 and at or below 0.85. The share of 1.5 drags past the end, where
// the thumb must stop at `TRAVEL`.
test.each([
  [0.8, 0],
  [0.85, 1],
  [1.5, 1],
])('a thumb that is released at %d of the track confirms %d times', async (share, times) => {
  const order = jest.fn()
  const { result } = renderSwipe(order)
  drag(result.current, share)
  await wait(1_000)
  expect(order).toHaveBeenCalledTimes(times)
  expect(result.current.offset.get()).toBe(times ? TRAVEL : 0)
})

test('a second release before the next render doesn’t confirm again', async () => {
  const order = jest.fn()
  const { result } = renderSwipe(order)
  // Keeps the handlers of one render, so that the later calls can't rely on updated state to
  // notice the first confirmation.
  const swipe = result.current
  drag(swipe, 1)
  drag(swipe, 1)
  await wait(0)
  act(swipe.activate)
  expect(order).toHaveBeenCalledTimes(1)
})

test('a swipe control can only be used again when its operation has ended', async () => {
  const order = jest.fn()
  const { result, rerender } = renderSwipe(order)
  drag(result.current, 1)
  // `loading` hasn't become true yet, so time alone must not release the control.
  await wait(1_000)
  expect(result.current.isBusy).toBe(true)

  rerender({ loading: true })
  rerender({ loading: false })
  // This pause in loading is shorter than the 250 ms after which the control is released, so it
  // must not count as the end.
  await wait(200)
  rerender({ loading: true })
  await wait(1_000)
  rerender({ loading: false })
  // The 250 ms start again when loading ends for the second time: still busy at 249, free at 250.
  await wait(249)
  expect(result.current.isBusy).toBe(true)
  await wait(1)
  expect(result.current.isBusy).toBe(false)

  drag(result.current, 1)
  await wait(0)
  expect(order).toHaveBeenCalledTimes(2)
})

test('keys and screen readers can confirm without a swipe, but a mouse click can’t', () => {
  const order = jest.fn()
  render(<SwipeToConfirm label="Swipe to buy" onConfirm={order} />, { wrapper: ThemeProvider })
  const control = screen.getByRole('button', { name: 'Swipe to buy' })
  // Browsers set `detail` to the number of clicks for a mouse, and to 0 for a click that comes
  // from the keyboard.
  fireEvent(control, 'click', { nativeEvent: { detail: 1 } })
  expect(order).not.toHaveBeenCalled()
  fireEvent(control, 'click', { nativeEvent: { detail: 0 } })
  expect(order).toHaveBeenCalledTimes(1)
  expect(screen.getByText('Placing…')).toBeOnTheScreen()
})

test('a new price is announced while the swipe control has the focus', () => {
  const announceSpy = jest.spyOn(AccessibilityInfo, 'announceForAccessibility')
  const swipe = (amount: string) => (
    <SwipeToConfirm label="Swipe to sell now" amount={amount} onConfirm={() => {}} />
  )
  const { rerender } = render(swipe('20 contracts at 38¢'), { wrapper: ThemeProvider })
  // This change comes before the focus, and the one to 14¢ after the blur, so neither is
  // announced.
  rerender(swipe('20 contracts at 37¢'))
  const control = screen.getByRole('button')
  fireEvent(control, 'focus')
  rerender(swipe('20 contracts at 15¢'))
  fireEvent(control, 'blur')
  rerender(swipe('20 contracts at 14¢'))
  expect(announceSpy.mock.calls).toEqual([['20 contracts at 15¢']])
})

describe('in a browser', () => {
  function renderTrack(onConfirm: () => void) {
    const { result, rerender } = renderHook(
      ({ loading }: { loading: boolean }) =>
        useSwipeInBrowser({ onConfirm, loading, disabled: false }),
      { initialProps: { loading: false } },
    )
    // Stands in for the track's DOM element, with a width of 390 and stubs for the methods that
    // the hook calls.
    const element = { offsetWidth: 390, style: { setProperty() {} }, setPointerCapture() {} }
    result.current.track.current = element as never
    const at = (pointerId: number, clientX: number) =>
      ({ nativeEvent: { pointerId, clientX, button: 0 } }) as PointerEvent
    // `swipe` is a function, because `result.current` is replaced on each render.
    return { swipe: () => result.current, rerender, at }
  }

  test('a second finger that is lifted at the end of the track doesn’t confirm', () => {
    const order = jest.fn()
    const { swipe, at } = renderTrack(order)
    act(() => {
      swipe().pointer.onPointerDown(at(1, 20))
      swipe().pointer.onPointerMove(at(1, 60))
      // Pointer 2 is lifted near the end of the track, but the thumb belongs to pointer 1, which
      // has moved just 40 pixels.
      swipe().pointer.onPointerUp(at(2, 380))
      swipe().pointer.onPointerUp(at(1, 60))
    })
    expect(order).not.toHaveBeenCalled()
  })

  test('a thumb that was held while the order was sent doesn’t confirm again when it is released', async () => {
    const order = jest.fn()
    const { swipe, rerender, at } = renderTrack(order)
    act(() => swipe().pointer.onPointerDown(at(1, 20)))
    act(() => swipe().pointer.onPointerMove(at(1, 380)))
    // Confirms by the other route while the finger still holds the thumb at the end.
    act(() => swipe().activate())
    rerender({ loading: true })
    rerender({ loading: false })
    // Waits until the control is free again, so that its busy state can't be what blocks the
    // release below.
    await wait(1_000)
    expect(swipe().isBusy).toBe(false)
    act(() => swipe().pointer.onPointerUp(at(1, 380)))
    expect(order).toHaveBeenCalledTimes(1)
  })
})
