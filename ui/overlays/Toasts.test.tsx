import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { AccessibilityInfo } from 'react-native'
import { Field } from '../controls/Field'
import { ThemeProvider } from '../theme/ThemeProvider'
import { ToastProvider, ToastViewport } from './Toasts'
import { toast } from './toastApi'

beforeEach(() => {
  jest.useFakeTimers()
})

function renderApp() {
  return render(
    <ThemeProvider>
      <ToastProvider>{null}</ToastProvider>
    </ThemeProvider>,
  )
}

const messages = () => screen.queryAllByText(/^(first|second|third|fourth)$/).map(textOf)
const textOf = ({ props }: { props: { children?: unknown } }) => props.children
const liveRegions = () =>
  screen.UNSAFE_root.findAll(
    ({ type, props }) => typeof type === 'string' && props['aria-live'] === 'assertive',
  )
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms))

test('the newest three stay, newest on top', () => {
  renderApp()
  act(() => {
    for (const message of ['first', 'second', 'third', 'fourth']) toast.info(message)
  })
  expect(messages()).toEqual(['fourth', 'third', 'second'])
})

test.each([
  ['an error', () => toast.error('first'), 8_000],
  ['a success', () => toast.success('first'), 4_000],
  ['a warning', () => toast.warning('first'), 4_000],
  ['an information', () => toast.info('first'), 4_000],
  ['an error with a time of its own', () => toast.error('first', { durationMs: 1_000 }), 1_000],
])('%s stays for its time', (_kind, show, staysMs) => {
  renderApp()
  act(show)
  wait(staysMs - 1)
  expect(messages()).toEqual(['first'])
  wait(1)
  expect(messages()).toEqual([])
})

test('other toasts coming and going leave the time of a toast alone', () => {
  renderApp()
  act(() => toast.info('first'))
  wait(3_000)
  act(() => toast.info('second', { durationMs: 500 }))
  wait(500)
  expect(messages()).toEqual(['first'])
  wait(500)
  expect(messages()).toEqual([])
})

test('however many windows show a toast, it is read aloud once', () => {
  const read = jest.mocked(AccessibilityInfo.announceForAccessibility)
  read.mockClear()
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
  expect(read.mock.calls).toEqual([['first\nView']])
})

test('a field reads aloud what is wrong with it, but no refusal that a toast tells, too', () => {
  const app = (error?: string) => (
    <ThemeProvider>
      <ToastProvider>
        <Field error={error} />
      </ToastProvider>
    </ThemeProvider>
  )
  const { rerender } = render(app())
  act(() => toast.error("Couldn't sign you in — Wrong password."))
  rerender(app('Wrong password.'))
  // While the toast is visible, and after it has disappeared.
  for (const ms of [1_000, 8_000]) {
    wait(ms)
    expect(liveRegions()).toHaveLength(0)
  }
  rerender(app('Use at least 8 characters.'))
  wait(1_000)
  expect(liveRegions()).toHaveLength(1)
})

test('the action runs and takes its toast away; the close button only does the latter', () => {
  const openOrder = jest.fn()
  renderApp()
  act(() => toast.success('first', { action: { label: 'Open first', onPress: openOrder } }))
  fireEvent.press(screen.getByRole('button', { name: 'Open first' }))
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])

  act(() => toast.success('second', { action: { label: 'Open second', onPress: openOrder } }))
  fireEvent.press(screen.getByRole('button', { name: 'Dismiss' }))
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])
})

test('a toast whose time ends under the finger goes only when that has left', () => {
  const openOrder = jest.fn()
  const action = { label: 'Open', onPress: openOrder }
  renderApp()
  act(() => toast.success('first', { action }))
  wait(3_900)
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressIn')
  wait(1_000)
  fireEvent.press(screen.getByRole('button', { name: 'Open' }))
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])

  act(() => toast.success('second', { action }))
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressIn')
  wait(5_000)
  // The finger slid off the button before it was lifted.
  fireEvent(screen.getByRole('button', { name: 'Open' }), 'pressOut')
  wait(1_000)
  expect(openOrder).toHaveBeenCalledTimes(1)
  expect(messages()).toEqual([])
})

test('without a provider a toast is dropped', () => {
  const { unmount } = renderApp()
  unmount()
  expect(() => toast.error('first')).not.toThrow()
  renderApp()
  expect(messages()).toEqual([])
})
