/*
 * Mounts and unmounts the realtime hook against a fake socket to check that the board's room is
 * joined once the hook runs and left only when it goes away.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { renderHook } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { useSquaresRealtime } from './useSquaresRealtime'

/**
 * Jest moves jest.mock above the other code and lets its factory refer to outer variables only if
 * their names start with "mock".
 */
const mockSocket = {
  joinBoard: jest.fn(),
  leaveBoard: jest.fn(),
  onSquaresUpdate: () => () => undefined,
}
jest.mock('@quorvex/frame/realtime', () => ({
  ...jest.requireActual('@quorvex/frame/realtime'),
  useSocket: () => mockSocket,
}))

test('whoever goes elsewhere leaves the board’s room', () => {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={new QueryClient()}>{children}</QueryClientProvider>
  )
  const { unmount } = renderHook(() => useSquaresRealtime('squares:8', '7'), { wrapper })
  expect(mockSocket.joinBoard).toHaveBeenCalledWith('squares:8')
  expect(mockSocket.leaveBoard).not.toHaveBeenCalled()
  unmount()
  // Comparing the whole list of calls also proves that the room was left exactly once.
  expect(mockSocket.leaveBoard.mock.calls).toEqual([['squares:8']])
})
