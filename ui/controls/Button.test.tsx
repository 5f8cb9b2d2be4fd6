import { fireEvent, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Button } from './Button'

const HERE = { pageX: 100, pageY: 600 }
const ELSEWHERE = { pageX: 100, pageY: 200 }

beforeAll(() => jest.useFakeTimers())
afterAll(() => jest.useRealTimers())

test.each([
  ['a hasty finger that comes down twice presses once', 120, HERE, 1],
  ['an impatient one presses again', 400, HERE, 2],
  ['so does one that goes to another button', 120, ELSEWHERE, 2],
  ['browsers know which click is the second of two', 120, { ...HERE, detail: 1 }, 2],
  ['a key may repeat', 120, { ...HERE, detail: 0 }, 2],
])('%s', (_promise, afterMs, secondTap, presses) => {
  const press = jest.fn()
  render(<Button title="Deposit" onPress={press} />, { wrapper: ThemeProvider })
  const button = screen.getByRole('button', { name: 'Deposit' })
  fireEvent.press(button, { nativeEvent: HERE })
  jest.advanceTimersByTime(afterMs)
  fireEvent.press(button, { nativeEvent: secondTap })
  jest.advanceTimersByTime(1_000)
  expect(press).toHaveBeenCalledTimes(presses)
})
