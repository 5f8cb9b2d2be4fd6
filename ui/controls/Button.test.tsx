import { fireEvent, render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Button } from './Button'

let mockIsSecond = false
jest.mock('@quorvex/platform/PressGuard', () => ({ isSecondPress: () => mockIsSecond }))

test.each([
  ['the second of two quick presses on a button is ignored', true, {}, {}, 1],
  ['a repeatable button accepts both of two quick presses', true, {}, { repeatable: true }, 2],
  ['a second press after a pause is accepted', false, {}, {}, 2],
  [
    'a quick press is accepted if the browser doesn’t count it as a second click',
    true,
    { detail: 1 },
    {},
    2,
  ],
  [
    'a quick press is ignored if the one before has changed the button’s title',
    true,
    { detail: 1 },
    { title: 'Done' },
    1,
  ],
  [
    'a key press is ignored until a new title of the button has been read out',
    false,
    { detail: 0 },
    { title: 'Done' },
    1,
  ],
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
