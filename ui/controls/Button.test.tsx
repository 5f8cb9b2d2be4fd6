import { fireEvent, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Button } from './Button'

let mockIsSecond = false
jest.mock('@quorvex/platform/PressGuard', () => ({ isSecondPress: () => mockIsSecond }))

test.each([
  ['a hasty finger that comes down twice presses once', true, {}, {}, 1],
  ['unless each press leads a step further', true, {}, { repeatable: true }, 2],
  ['an impatient one presses again', false, {}, {}, 2],
  ['browsers know which click is the second of two', true, { detail: 1 }, {}, 2],
  [
    'what the first press has made of the button takes no second',
    true,
    { detail: 1 },
    { title: 'Done' },
    1,
  ],
  ['nor does a key press it before it is read aloud', false, { detail: 0 }, { title: 'Done' }, 1],
])('%s', (_promise, isSecond, secondPress, change, presses) => {
  const press = jest.fn()
  const button = <Button title="Deposit" onPress={press} />
  const { rerender } = render(button, { wrapper: ThemeProvider })
  mockIsSecond = false
  fireEvent.press(screen.getByRole('button'), { nativeEvent: {} })
  rerender(<Button title="Deposit" onPress={press} {...change} />)
  mockIsSecond = isSecond
  fireEvent.press(screen.getByRole('button'), { nativeEvent: secondPress })
  expect(press).toHaveBeenCalledTimes(presses)
})
