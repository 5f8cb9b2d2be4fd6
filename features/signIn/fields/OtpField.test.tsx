import { ThemeProvider } from '@quorvex/ui'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { OtpField } from './OtpField'

test.each([
  ['a digit typed behind a wrong code begins another one', '123456', '6'],
  ['so does one typed before it', '112345', '1'],
  ['and one typed within', '129345', '9'],
  ['a code pasted behind it takes its place', '1234567890', '67890'],
  ['a wrong code can be mended', '1245', '1245'],
])('%s', (_promise, text, code) => {
  const change = jest.fn()
  render(<OtpField value="12345" refused="12345" onChangeText={change} />, {
    wrapper: ThemeProvider,
  })
  fireEvent.changeText(screen.getByLabelText('5-digit code'), text)
  expect(change).toHaveBeenCalledWith(code)
})
