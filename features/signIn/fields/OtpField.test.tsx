import { placeCaret } from '@quorvex/platform/caret'
import { ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { OtpField } from './OtpField'

jest.mock('@quorvex/platform/caret', () => ({
  ...jest.requireActual('@quorvex/platform/caret'),
  placeCaret: jest.fn(),
}))

function Form({ refused }: { refused: string }) {
  const [code, setCode] = useState(refused)
  return <OtpField value={code} refused={refused} onChangeText={setCode} />
}

/** Changes the text as a phone does: the caret position arrives in an event of its own, before the text. */
function type(text: string, caret: number) {
  const field = screen.getByLabelText('5-digit code')
  act(() => {
    fireEvent(field, 'change', { nativeEvent: { text, selection: { start: caret, end: caret } } })
    fireEvent.changeText(field, text)
  })
}

test.each([
  ['a digit typed behind a wrong code begins another one', '123456', 6, '6'],
  ['so does one typed before it', '112345', 1, '1'],
  ['and one typed within', '129345', 3, '9'],
  ['a code pasted behind it takes its place', '1234567890', 10, '67890'],
  ['a wrong code can be mended', '1245', 2, '1245'],
])('%s', (_promise, text, caret, code) => {
  const change = jest.fn()
  render(<OtpField value="12345" refused="12345" onChangeText={change} />, {
    wrapper: ThemeProvider,
  })
  type(text, caret)
  expect(change).toHaveBeenCalledWith(code)
})

test('a new code goes on behind its first digit, wherever in the wrong one that was typed', () => {
  render(<Form refused="12345" />, { wrapper: ThemeProvider })
  type('123455', 5)
  expect(placeCaret).toHaveBeenLastCalledWith(expect.anything(), '5', 1)
})

test('a refused code that lacks a digit is completed', () => {
  render(<Form refused="1234" />, { wrapper: ThemeProvider })
  type('12345', 5)
  expect(screen.getByLabelText('5-digit code').props.value).toBe('12345')
})
