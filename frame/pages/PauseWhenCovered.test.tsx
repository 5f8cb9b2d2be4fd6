/*
 * Checks that the browser version of the wrapper withholds new entries from a list until its page
 * has focus again. Focus is a variable that the test flips between renders, and the mock list
 * throws if an update reaches it too early.
 */
import { ThemeProvider } from '@quorvex/ui'
import { render, screen } from '@testing-library/react-native'
import { useEffect, useRef } from 'react'
import { Text } from 'react-native'
import { PauseWhenCovered } from './PauseWhenCovered.web'

let mockIsFocused = true
jest.mock('expo-router', () => ({ useIsFocused: () => mockIsFocused }))

/** A mock that fails like the real list if its entries change while it is hidden and its effects are off. */
function List({ entries }: { entries: string }) {
  const hasEffects = useRef(false)
  const renderedEntries = useRef(entries)
  useEffect(() => {
    hasEffects.current = true
    return () => {
      hasEffects.current = false
    }
  }, [])
  if (entries !== renderedEntries.current && !hasEffects.current)
    throw new Error('measured at rest')
  renderedEntries.current = entries
  return <Text>{entries}</Text>
}

const page = (entries: string) => (
  <ThemeProvider>
    <PauseWhenCovered>
      <List entries={entries} />
    </PauseWhenCovered>
  </ThemeProvider>
)

test('a list on a covered page gets its new entries when the page is visible again', () => {
  const { rerender } = render(page('a league’s games'))
  mockIsFocused = false
  rerender(page('a league’s games'))
  rerender(page('fewer games'))
  // The first render with focus is still frozen, because `isActive` turns true only in a layout
  // effect. The new entries arrive in the render which that causes.
  mockIsFocused = true
  rerender(page('fewer games'))
  expect(screen.getByText('fewer games')).toBeTruthy()
})
