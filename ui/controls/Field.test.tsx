import { placeCaret } from '@quorvex/platform/caret'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { useState } from 'react'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Field } from './Field'

jest.mock('@quorvex/platform/caret', () => ({
  ...jest.requireActual('@quorvex/platform/caret'),
  placeCaret: jest.fn(),
}))

/** Sets a hyphen behind every third character. */
function Grouped() {
  const [text, setText] = useState('123')
  const group = (typed: string) => typed.replace(/-/g, '').replace(/(...)(?=.)/g, '$1-')
  return <Field label="Code" value={text} onChangeText={typed => setText(group(typed))} />
}

test('phones are told where the caret belongs in a text that shows in another form', () => {
  render(<Grouped />, { wrapper: ThemeProvider })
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
  expect(placeCaret).toHaveBeenCalledTimes(1)
})
