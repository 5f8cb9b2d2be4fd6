/*
 * Checks text and colour on both sides of half a cent: 0.004 and -0.004 are a neutral $0.00
 * without a sign, while 0.005 already counts as a gain of one cent.
 */
import { render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { themes } from '../theme/themes'
import { MoneyText } from './MoneyText'

const { colors } = themes.light

test.each([
  [0.004, '$0.00', colors.text],
  [-0.004, '$0.00', colors.text],
  [0.005, '+$0.01', colors.positive],
  [-0.01, '−$0.01', colors.negative],
])('a result of %d is shown as %s', (amount, text, color) => {
  render(<MoneyText amount={amount} tone="auto" showSign />, { wrapper: ThemeProvider })
  expect(screen.getByText(text)).toHaveStyle({ color })
})
