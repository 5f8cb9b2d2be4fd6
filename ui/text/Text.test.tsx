/*
 * Renders `Text` with typed strings and compares the string that reaches the platform component,
 * which shows how empty lines and stacked accents are cut down.
 */
import { render, screen } from '@testing-library/react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Text } from './Text'

test.each([
  [
    'its lines and paragraphs',
    'First: $50\nSecond: $20\n\nGood luck',
    'First: $50\nSecond: $20\n\nGood luck',
  ],
  ['only one of several empty lines', 'First\n\n  \n\n\nSecond', 'First\n\nSecond'],
  [
    'only three of many accents on a letter',
    `a${'\u0301'.repeat(40)}b\u0302`,
    `a${'\u0301'.repeat(3)}b\u0302`,
  ],
])('a text keeps %s', (_promise, typed, shown) => {
  // The wrapper is needed because `Text` calls `useTheme`, which throws without a provider.
  render(<Text testID="typed">{typed}</Text>, { wrapper: ThemeProvider })
  expect(screen.getByTestId('typed').props.children).toBe(shown)
})
