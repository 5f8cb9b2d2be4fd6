/*
 * Tests two separate mechanisms: KeyboardProvider, which calculates how far content must move up,
 * and KeyboardManagerProvider, which routes custom keys to a field. The first test captures the
 * keyboard listeners and fires them by hand. The second renders two fields and presses real keys.
 */
import {
  act,
  fireEvent,
  render,
  renderHook,
  screen,
  userEvent,
} from '@testing-library/react-native'
import { type ReactNode, useState } from 'react'
import { Keyboard, type KeyboardEvent } from 'react-native'
import {
  CustomKeyboardRenderer,
  KeyboardManagerProvider,
  KeyboardProvider,
  TextInput,
  ThemeProvider,
  useKeyboardAvoiding,
} from '../index'

/**
 * The fake field is 40 high, so an argument of 700 puts its top at 660 and its bottom at 700.
 */
const fieldEnding = (bottom: number) => ({
  measureInWindow: (callback: (x: number, y: number, width: number, height: number) => void) =>
    callback(0, bottom - 40, 300, 40),
})

// The default padding of 10 decides whether to move, and another 10 is added to the movement. For
// 700 the overlap is 700 + 10 - 600 = 110, so the offset is -120. At 590 the overlap is exactly 0
// and nothing moves.
test.each([
  [700, -120],
  [591, -11],
  [590, 0],
])('with a keyboard at 600, an input that ends at %d moves by %d', async (bottom, expected) => {
  const listeners: Record<string, (event: KeyboardEvent) => void> = {}
  jest.spyOn(Keyboard, 'addListener').mockImplementation((name, listener) => {
    listeners[name] = listener
    return { remove: () => undefined } as ReturnType<typeof Keyboard.addListener>
  })
  jest.spyOn(console, 'log').mockImplementation(() => undefined)
  const shown = { endCoordinates: { screenY: 600 } } as KeyboardEvent
  const wrapper = ({ children }: { children: ReactNode }) => (
    <KeyboardProvider>{children}</KeyboardProvider>
  )
  const { result } = renderHook(useKeyboardAvoiding, { wrapper })
  act(() => result.current.registerInput({ current: fieldEnding(bottom) }))
  // The handler awaits the measurement before it sets the offset, so the async form of act is
  // needed to let it finish.
  await act(async () => listeners.keyboardDidShow?.(shown))
  expect(result.current.translateY).toBe(expected)
  await act(async () => listeners.keyboardDidHide?.(shown))
  expect(result.current.translateY).toBe(0)
})

function Odds({ label, start }: { label: string; start: string }) {
  const [odds, setOdds] = useState(start)
  return <TextInput label={label} customKeyboard="odds" value={odds} onChangeText={setOdds} />
}

test('the custom keyboard types into the field that was focused last', async () => {
  render(
    <ThemeProvider>
      <KeyboardManagerProvider>
        <Odds label="Mine" start="" />
        <Odds label="Theirs" start="150" />
        <CustomKeyboardRenderer />
      </KeyboardManagerProvider>
    </ThemeProvider>,
  )
  // The focus handler takes the field from currentTarget and keeps it for measuring, so the event
  // must supply one.
  const focus = (label: string) =>
    fireEvent(screen.getByLabelText(label), 'focus', { currentTarget: fieldEnding(100) })
  const press = async (...keys: string[]) => {
    for (const name of keys) await userEvent.press(screen.getByRole('button', { name }))
  }

  focus('Mine')
  await press('1', '2', 'Change the sign')
  expect(screen.getByLabelText('Mine')).toHaveDisplayValue('-12')
  focus('Theirs')
  await press('Delete', 'Change the sign')
  expect(screen.getByLabelText('Theirs')).toHaveDisplayValue('-15')
  // Deleting from the cleared text must leave it empty, so that 7 is the whole result.
  await press('Clear', 'Delete', '7', 'Done')
  expect(screen.getByLabelText('Theirs')).toHaveDisplayValue('7')
  expect(screen.getByLabelText('Mine')).toHaveDisplayValue('-12')
  expect(screen.queryByRole('button')).toBeNull()
})
