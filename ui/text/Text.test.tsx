import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Text } from './Text'
import { Title } from './Title'

test('a dot between two facts stays on the line of both', () => {
  render(
    <Text testID="facts">
      {3} trades · $40 traded
      <Text> · sold</Text>
    </Text>,
    { wrapper: ThemeProvider },
  )
  const [, facts] = screen.getByTestId('facts').props.children
  expect(facts).toBe(' trades\u00a0·\u00a0$40 traded')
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
