import { placeCaret } from '@quorvex/platform/caret'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { FormattedInput } from './FormattedInput'
import { limitDigits } from './limitDigits'

jest.mock('@quorvex/platform/caret', () => ({
  ...jest.requireActual('@quorvex/platform/caret'),
  placeCaret: jest.fn(),
}))

/** A field for six digits that inserts a hyphen after the third. */
function Grouped() {
  const [text, setText] = useState('123')
  const group = (typed: string, caret?: number) =>
    limitDigits(typed, 6, caret).replace(/(...)(?=.)/g, '$1-')
  return (
    <FormattedInput
      aria-label="Code"
      value={text}
      onChangeText={(...typed) => setText(group(...typed))}
    />
  )
}

test('on phones, the caret stays after the same character when the typed text is formatted', () => {
  render(<Grouped />)
  const field = screen.getByLabelText('Code')
  const type = (text: string, caret: number) =>
    act(() => {
      const selection = { start: caret, end: caret }
      fireEvent(field, 'change', { nativeEvent: { text, selection } })
      fireEvent.changeText(field, text)
    })
  type('1923', 2)
  expect(field.props.value).toBe('192-3')
  expect(placeCaret).toHaveBeenLastCalledWith(expect.anything(), '192-3', 2)
  type('192-34', 6)
  type('192-345', 7)
  expect(placeCaret).toHaveBeenCalledTimes(1)
  // The field is full, so this second 9 is dropped. The caret must not move past the 9 that was there before.
  type('1992-345', 2)
  expect(field.props.value).toBe('192-345')
  expect(placeCaret).toHaveBeenLastCalledWith(expect.anything(), '192-345', 1)
})
