/*
 * Drives the hook with a single read whose flags change through rerendering. Both cases start
 * stale, expect the check to be still reading after begin, and then compare its state.
 */
import { act, renderHook } from '@testing-library/react-native'
import { useCheck } from './useCheck'

const FRESH = { isStale: false, isFetching: false, isError: false }
const STALE = { ...FRESH, isStale: true }
const FAILED = { ...STALE, isError: true }

test.each([
  ['passes once that has been read, too', FRESH, 'passed'],
  ['fails when that can’t be read, and doesn’t pass later by itself', FAILED, 'failed'],
])('a check whose answer made another read stale %s', async (_promise, then, state) => {
  const refetch = async () => ({ isError: false })
  const { result, rerender } = renderHook(
    (read: typeof FRESH) => useCheck([{ ...read, refetch }]),
    {
      initialProps: STALE,
    },
  )
  await act(() => result.current.begin())
  expect(result.current.state).toBe('reading')
  rerender(then)
  expect(result.current.state).toBe(state)
  // A read that becomes fresh afterwards must not turn a failed check into a passed one.
  rerender(FRESH)
  expect(result.current.state).toBe(state)
})
