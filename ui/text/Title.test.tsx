/*
 * Reports a layout width to `Title` by hand and checks the font size that follows from it.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Title } from './Title'

// The first title fits and keeps the full 28. The hundred x's reach the lower limit of 0.6: 28 ×
// 0.6 = 16.8, rounded to 17.
test.each([
  ['Harbor Street Sunday Regulars', 28],
  ['@grandmasterofpicks20', 21],
  ['x'.repeat(100), 17],
])('the title "%s" has the font size %i in a narrow window', (title, size) => {
  render(<Title>{title}</Title>, { wrapper: ThemeProvider })
  const heading = screen.getByRole('heading')
  // The tests run with a font scale of 2.
  fireEvent(heading, 'layout', { nativeEvent: { layout: { width: 2 * 250 } } })
  // The heading is queried again because the layout event changes state and so renders a new
  // style.
  const { fontSize } = StyleSheet.flatten(screen.getByRole('heading').props.style)
  expect(Math.round(fontSize)).toBe(size)
})
