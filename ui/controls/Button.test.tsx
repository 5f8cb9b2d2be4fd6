import { fireEvent, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Button } from './Button'

let mockIsSecond = false
jest.mock('@quorvex/platform/PressGuard', () => ({ isSecondPress: () => mockIsSecond }))

test.each([
  ['a hasty finger that comes down twice presses once', true, {}, 'Deposit', 1],
  ['an impatient one presses again', false, {}, 'Deposit', 2],
  ['browsers know which click is the second of two', true, { detail: 1 }, 'Deposit', 2],
  ['what the first press has made of the button takes no second', true, { detail: 1 }, 'Done', 1],
  ['nor does a key press it before it is read aloud', false, { detail: 0 }, 'Done', 1],
])('%s', (_promise, isSecond, secondPress, title, presses) => {
  const press = jest.fn()
  const { rerender } = render(<Button title="Deposit" onPress={press} />, {
    wrapper: ThemeProvider,
  })
  mockIsSecond = false
  fireEvent.press(screen.getByRole('button'), { nativeEvent: {} })
  rerender(<Button title={title} onPress={press} />)
  mockIsSecond = isSecond
  fireEvent.press(screen.getByRole('button'), { nativeEvent: secondPress })
  expect(press).toHaveBeenCalledTimes(presses)
})
