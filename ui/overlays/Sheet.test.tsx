/*
 * Checks when a `Sheet` closes, takes the focus and counts as a native overlay. Fake timers stand
 * still until `wait` moves them, inside `act` so that React has applied the updates before the
 * next assertion. The overlay count is shared between tests, so several end by checking that it is
 * back at zero.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { createRef, useState } from 'react'
import { AccessibilityInfo, Text, type TextInput } from 'react-native'
import { Field } from '../controls/Field'
import { ThemeProvider } from '../theme/ThemeProvider'
import { closeOverlaysThen, getNativeOverlayCount, registerNativeOverlay } from './nativeOverlays'
import { Sheet } from './Sheet'
import { ToastProvider } from './Toasts'

beforeEach(() => {
  jest.useFakeTimers()
})

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))

function sheet(visible: boolean, onClose = () => {}) {
  return (
    <Sheet visible={visible} onClose={onClose} title="Deposit">
      <Text>Amount</Text>
    </Sheet>
  )
}

test('a closing sheet stays mounted for 180 ms, and is counted as an overlay until then', () => {
  const { rerender } = render(sheet(true), { wrapper: ThemeProvider })
  expect(getNativeOverlayCount()).toBe(1)

  rerender(sheet(false))
  wait(179)
  expect(screen.getByText('Amount')).toBeOnTheScreen()
  expect(getNativeOverlayCount()).toBe(1)
  wait(1)
  expect(screen.queryByText('Amount')).toBeNull()
  expect(getNativeOverlayCount()).toBe(0)
})

test('a sheet that is opened again while it closes stays open', () => {
  const { rerender, unmount } = render(sheet(true), { wrapper: ThemeProvider })
  rerender(sheet(false))
  wait(100)
  rerender(sheet(true))
  // The closing timer had 80 ms left. `SheetWindow` clears it when `visible` turns true again, so
  // it must not fire in here.
  wait(1_000)
  expect(screen.getByText('Amount')).toBeOnTheScreen()
  unmount()
  expect(getNativeOverlayCount()).toBe(0)
})

test('the close button, the backdrop and the back button all call onClose', () => {
  const close = jest.fn()
  render(sheet(true, close), { wrapper: ThemeProvider })
  // Finds the header's button and the backdrop, which is hidden from screen readers because the
  // sheet has a title.
  for (const button of screen.getAllByLabelText('Close', { includeHiddenElements: true })) {
    fireEvent.press(button)
  }
  // `fireEvent` looks for the handler in the ancestors of the text, up to the `Modal`.
  fireEvent(screen.getByText('Amount'), 'requestClose')
  expect(close).toHaveBeenCalledTimes(3)
  // The owner never changed `visible`, so three requests to close leave the sheet open.
  expect(screen.getByText('Amount')).toBeOnTheScreen()
})

function Bidding({ isClosed }: { isClosed: boolean }) {
  const [isBidding, setIsBidding] = useState(false)
  return (
    <>
      <Text onPress={() => setIsBidding(true)}>Bid</Text>
      <Sheet
        visible={isBidding}
        closedReason={isClosed && 'The auction has closed.'}
        onClose={() => setIsBidding(false)}
      >
        <Text>Amount</Text>
      </Sheet>
    </>
  )
}

test('a sheet closes and shows the reason when its action isn’t possible any more, even if it is opened later', () => {
  const announce = jest.mocked(AccessibilityInfo.announceForAccessibility)
  const page = (isClosed: boolean) => (
    <ThemeProvider>
      <ToastProvider>
        <Bidding isClosed={isClosed} />
      </ToastProvider>
    </ThemeProvider>
  )
  const { rerender } = render(page(false))
  fireEvent.press(screen.getByText('Bid'))
  wait(1_000)
  expect(screen.getByText('Amount')).toBeOnTheScreen()
  rerender(page(true))
  for (const times of [1, 2]) {
    wait(1_000)
    expect(screen.queryByText('Amount')).toBeNull()
    // The calls add up, because the mock isn't cleared between the rounds. The press below makes
    // the sheet visible again, so its reason turns from false into text a second time and the
    // effect shows another toast.
    expect(announce.mock.calls).toEqual(Array(times).fill(['The auction has closed.']))
    fireEvent.press(screen.getByText('Bid'))
  }
})

test('a field only gets the focus when its sheet has finished sliding in', () => {
  const input = createRef<TextInput>()
  const { unmount } = render(
    <Sheet visible onClose={() => {}}>
      <Field ref={input} autoFocus />
    </Sheet>,
    { wrapper: ThemeProvider },
  )
  wait(299)
  expect(input.current?.focus).not.toHaveBeenCalled()
  wait(1)
  expect(input.current?.focus).toHaveBeenCalledTimes(1)
  unmount()
})

test('removing the same overlay twice doesn’t remove another one', () => {
  const release = registerNativeOverlay()
  const releaseOther = registerNativeOverlay()
  release()
  // The first call lowers the count from 2 to 1, and this one must leave it there.
  release()
  expect(getNativeOverlayCount()).toBe(1)
  releaseOther()
  expect(getNativeOverlayCount()).toBe(0)
})

test('a page that is opened from outside waits until a locked sheet has closed', () => {
  const [close, open] = [jest.fn(), jest.fn()]
  const locked = (isLocked: boolean) => <Sheet visible locked={isLocked} onClose={close} />
  const { rerender, unmount } = render(locked(true), { wrapper: ThemeProvider })
  closeOverlaysThen(open)
  expect(close).not.toHaveBeenCalled()

  rerender(locked(false))
  // The sheet now passes the request on to `close`, but this owner keeps it visible, so both calls
  // of `open` go on waiting until the unmount removes the last overlay.
  closeOverlaysThen(open)
  expect(close).toHaveBeenCalledTimes(1)
  expect(open).not.toHaveBeenCalled()
  unmount()
  expect(open).toHaveBeenCalledTimes(2)
})
