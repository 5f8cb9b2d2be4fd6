/*
 * Renders the real provider, raises toasts through the module-level `toast` and checks what is on
 * screen as a fake clock advances. `toast` only reaches a provider while one is mounted, so each
 * test renders before it raises anything. Changes to the list or the clock run inside `act`, so
 * React has applied them before the next expectation.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AccessibilityInfo } from 'react-native'
import { Field } from '../controls/Field'
import { ThemeProvider } from '../theme/ThemeProvider'
import { ToastProvider, ToastViewport } from './Toasts'
import { toast } from './toastApi'

beforeEach(() => {
  jest.useFakeTimers()
})

/**
 * No children are needed, because `ToastProvider` renders a viewport of its own.
 */
function renderApp() {
  return render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )
}

/**
 * Texts come in render order, so this also checks the stacking. The anchors keep out action labels
 * such as 'Open first'.
 */
const messages = () => screen.queryAllByText(/^(first|second|third|fourth)$/).map(textOf)
const textOf = ({ props }: { props: { children?: unknown } }) => props.children
/**
 * Counts host elements only. A component that passes `aria-live` down would otherwise be counted
 * along with the element it renders.
 */
const liveRegions = () =>
  screen.UNSAFE_root.findAll(
    ({ type, props }) => typeof type === 'string' && props['aria-live'] === 'assertive',
  )
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))

test('only the newest three toasts are shown, with the newest on top', () => {
  renderApp()
  act(() => {
    for (const message of ['first', 'second', 'third', 'fourth']) toast.info(message)
  })
  expect(messages()).toEqual(['fourth', 'third', 'second'])
})

test.each([
  ['an error toast', () => toast.error('first'), 8_000],
  ['a success toast', () => toast.success('first'), 4_000],
  ['a warning toast', () => toast.warning('first'), 4_000],
  ['an info toast', () => toast.info('first'), 4_000],
  [
    'an error toast with its own duration',
    () => toast.error('first', { durationMs: 1_000 }),
    1_000,
  ],
])('%s disappears at the end of its duration, not earlier', (_kind, show, visibleMs) => {
  renderApp()
  act(show)
  // For the error toast this stops at 7,999 ms, and one more millisecond reaches 8,000. The text
  // goes at once, although an empty placeholder keeps the toast's place for a moment longer.
  wait(visibleMs - 1)
  expect(messages()).toEqual(['first'])
  wait(1)
  expect(messages()).toEqual([])
})

test('other toasts don’t change how long a toast stays', () => {
  renderApp()
  act(() => toast.info('first'))
  wait(3_000)
  act(() => toast.info('second', { durationMs: 500 }))
  // Now at 3,500 ms: 'second' has ended, while 'first', raised at 0, runs until 4,000.
  wait(500)
  expect(messages()).toEqual(['first'])
  wait(500)
  expect(messages()).toEqual([])
})

test('a toast that several windows show is announced once', () => {
  const announce = jest.mocked(AccessibilityInfo.announceForAccessibility)
  announce.mockClear()
  // The extra viewport stands for a second window, so the same list is rendered twice.
  render(
    <ThemeProvider>
      <ToastProvider>
        <ToastViewport />
      </ToastProvider>
    </ThemeProvider>,
  )
  act(() => toast.error('first', { action: { label: 'View', onPress: () => {} } }))
  wait(1_000)
  expect(messages()).toEqual(['first', 'first'])
  expect(liveRegions()).toHaveLength(0)
  expect(announce.mock.calls).toEqual([['first\nView']])
})

test('the error of a field is announced, unless a toast shows the same error', () => {
  const app = (error?: string) => (
    <ThemeProvider>
      <ToastProvider>
        <Field error={error} />
      </ToastProvider>
    </ThemeProvider>
  )
  const { rerender } = render(app())
  act(() => toast.error("Couldn't sign you in — Wrong password."))
  // The clock hasn't moved since the toast was raised. Its message merely contains the field's
  // error, which is enough to count as the same.
  rerender(app('Wrong password.'))
  // While the toast is visible, and after it has disappeared.
  for (const ms of [1_000, 8_000]) {
    // The second round ends at 9,000 ms, after the toast's 8,000, so the field must not start
    // announcing the old error once the toast is gone.
    wait(ms)
    expect(liveRegions()).toHaveLength(0)
  }
  rerender(app('Use at least 8 characters.'))
  wait(1_000)
  expect(liveRegions()).toHaveLength(1)
})

test('the action button of a toast runs its action and closes the toast, the close button only closes it', () => {
  const openOrder = jest.fn()
  renderApp()
  act(() => toast.success('first', { action: { label: 'Open first', onPress: openOrder } }))
  fireEvent.press(screen.getByRole('button', { name: 'Open first' }))
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])

  act(() => toast.success('second', { action: { label: 'Open second', onPress: openOrder } }))
  fireEvent.press(screen.getByRole('button', { name: 'Dismiss' }))
  // Still one call, the one from the first toast.
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])
})

test('a toast whose duration ends while its button is pressed stays until the finger is lifted', () => {
  const openOrder = jest.fn()
  const action = { label: 'Open', onPress: openOrder }
  renderApp()
  act(() => toast.success('first', { action }))
  wait(3_900)
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressIn')
  // At 4,900 ms the toast is past its 4,000, but the held button keeps it mounted, so the button
  // can still be found below.
  wait(1_000)
  // Browsers call `onPress` after `onPressOut`.
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressOut')
  fireEvent.press(screen.getByRole('button', { name: 'Open' }))
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])

  act(() => toast.success('second', { action }))
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressIn')
  wait(5_000)
  // The finger slid off the button before it was lifted.
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressOut')
  // No press follows, so the hold ends shortly after `pressOut` and the expired toast goes without
  // running its action.
  wait(1_000)
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])
})

test('a toast is dropped if no provider is mounted', () => {
  const { unmount } = renderApp()
  unmount()
  expect(() => toast.error('first')).not.toThrow()
  // A new provider starts empty, which shows that the toast was dropped and not queued for later.
  renderApp()
  expect(messages()).toEqual([])
})
