/*
 * Tests that a move at the very end of a cover starts another full `REACTION_MS`, after which
 * presses count again.
 */
import { act, renderHook } from '@testing-library/react-native'
import { REACTION_MS, usePressCover } from './usePressCover'

test('content that moves just when its cover disappears is covered again, but not for ever', () => {
  jest.useFakeTimers()
  const { result } = renderHook(() => usePressCover())
  act(() => result.current.cover())
  act(() => {
    // The expired timer's reset and the new move are applied together.
    jest.advanceTimersByTime(REACTION_MS)
    result.current.cover()
  })
  expect(result.current.pressCover).toBeTruthy()
  act(() => jest.advanceTimersByTime(REACTION_MS))
  expect(result.current.pressCover).toBeFalsy()
})
