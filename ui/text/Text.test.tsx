import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Text } from './Text'
import { Title } from './Title'

test('a line breaks between phrases, and no dot stands where it does', () => {
  render(<Text testID="facts">Z 10.00 at stake · Z 16.62 to win</Text>, { wrapper: ThemeProvider })
  const facts = screen.getByTestId('facts')
  const [stake, toWin] = ['Z\u00a010.00\u00a0at\u00a0stake', 'Z\u00a016.62\u00a0to\u00a0win']
  expect(facts).toHaveProp('children', `${stake}\u00a0· ${toWin}`)

  const lines = [{ text: `${stake}\u00a0· ` }, { text: toWin }]
  fireEvent(facts, 'textLayout', { nativeEvent: { lines } })
  expect(screen.getByTestId('facts')).toHaveProp('children', `${stake}\n${toWin}`)
})

test.each([
  ['Harbor Street Sunday Regulars', 28],
  ['@grandmasterofpicks20', 21],
  ['x'.repeat(100), 17],
])('the title %s is set whole where that can be read', (title, size) => {
  render(<Title>{title}</Title>, { wrapper: ThemeProvider })
  const heading = screen.getByRole('heading')
  // The tests' letters are twice as large.
  fireEvent(heading, 'layout', { nativeEvent: { layout: { width: 2 * 250 } } })
  const { fontSize } = StyleSheet.flatten(screen.getByRole('heading').props.style)
  expect(Math.round(fontSize)).toBe(size)
})
