/*
 * Tests what typing, pasting and deleting do to a code that the service has refused. `type`
 * imitates the events of a phone, and the tests then check the reported code, the caret or the
 * value of the field.
 */
import { placeCaret } from '@quorvex/platform/caret'
import { ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { OtpField } from './OtpField'

jest.mock('@quorvex/platform/caret', () => ({
  ...jest.requireActual('@quorvex/platform/caret'),
  placeCaret: jest.fn(),
}))

/**
 * Feeds each change back into the field, which the caret and the completed value depend on. The
 * table below uses a fixed value instead, since it checks only the reported code.
 */
function Form({ refused }: { refused: string }) {
  const [code, setCode] = useState(refused)
  return <OtpField value={code} refusedCode={refused} onChangeText={setCode} />
}

/** Changes the text as a phone does: the caret position arrives in an event of its own, before the text. */
function type(text: string, caret: number) {
  const field = screen.getByLabelText('5-digit code')
  act(() => {
    fireEvent(field, 'change', { nativeEvent: { text, selection: { start: caret, end: caret } } })
    fireEvent.changeText(field, text)
  })
}

// Each row has the text after the change and the caret behind it. "112345" is one longer than
// "12345" with the caret at 1, so the characters from 0 to 1 are new: "1".
test.each([
  ['a digit typed after a refused code starts a new code', '123456', 6, '6'],
  ['a digit typed before a refused code starts a new code', '112345', 1, '1'],
  ['a digit typed inside a refused code starts a new code', '129345', 3, '9'],
  ['a code pasted after a refused code replaces it', '1234567890', 10, '67890'],
  ['a digit can be deleted from a refused code', '1245', 2, '1245'],
])('%s', (_promise, text, caret, code) => {
  const change = jest.fn()
  render(<OtpField value="12345" refusedCode="12345" onChangeText={change} />, {
    wrapper: ThemeProvider,
  })
  type(text, caret)
  expect(change).toHaveBeenCalledWith(code)
})

test('typing into a refused code starts a new one, and the caret moves behind its first digit', () => {
  render(<Form refused="12345" />, { wrapper: ThemeProvider })
  type('123455', 5)
  expect(placeCaret).toHaveBeenLastCalledWith(expect.anything(), '5', 1)
})

// Four digits are fewer than `OTP_LENGTH`, so the refused code is kept and extended.
test('a digit typed after a refused code of four digits completes it', () => {
  render(<Form refused="1234" />, { wrapper: ThemeProvider })
  type('12345', 5)
  expect(screen.getByLabelText('5-digit code').props.value).toBe('12345')
})
