/*
 * Checks that a changed setting for reduced motion reaches mounted components, first through the
 * hook alone, then through a sheet that is closing.
 */
import { act, render, renderHook, screen } from '@testing-library/react-native'
import { AccessibilityInfo, Text } from 'react-native'
import { Sheet } from '../overlays/Sheet'
import { ThemeProvider } from '../theme/ThemeProvider'
import { useMotion } from './motion'

/**
 * Set up before anything renders, so that it records each listener that `useMotion` registers.
 * `setReducedMotion` then calls these listeners itself.
 */
const addListenerSpy = jest.spyOn(AccessibilityInfo, 'addEventListener')

/** Changes the device's setting while the app runs. */
function setReducedMotion(reduced: boolean) {
  act(() => {
    for (const [event, listener] of addListenerSpy.mock.calls) {
      if (String(event) === 'reduceMotionChanged') Reflect.apply(listener, undefined, [reduced])
    }
  })
}

test('a change of the setting for reduced motion takes effect while the app runs', () => {
  const { result } = renderHook(useMotion)
  expect(result.current.ms(220)).toBe(220)
  setReducedMotion(true)
  expect(result.current.reduced).toBe(true)
  expect(result.current.ms(220)).toBe(0)
  // The latest setting lives in a module variable that outlasts this test, so this also lets the
  // next one start with full motion.
  setReducedMotion(false)
  expect(result.current.ms(220)).toBe(220)
})

test('with reduced motion, a sheet disappears as soon as it closes', () => {
  jest.useFakeTimers()
  const sheet = (visible: boolean) => (
    <Sheet visible={visible} onClose={() => {}}>
      <Text>Amount</Text>
    </Sheet>
  )
  const { rerender } = render(sheet(true), { wrapper: ThemeProvider })
  setReducedMotion(true)
  rerender(sheet(false))
  // Runs only timers that are due at once. A closing animation that takes any time would leave the
  // text on the screen.
  act(() => jest.advanceTimersByTime(0))
  expect(screen.queryByText('Amount')).toBeNull()
})
