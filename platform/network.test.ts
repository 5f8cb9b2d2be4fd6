/*
 * Checks what `onNetworkChange` reports when its first check and a change event compete. The
 * mocked device is offline at first, and the tests send the changes themselves.
 */
import { addNetworkStateListener } from 'expo-network'
import { onNetworkChange } from './network'

jest.mock('expo-network', () => ({
  addNetworkStateListener: jest.fn(() => ({ remove: () => undefined })),
  getNetworkStateAsync: jest.fn(async () => ({ isConnected: false })),
}))

/**
 * Reaches the latest subscription, so `onNetworkChange` must have been called before.
 */
const emitNetworkState = (isConnected: boolean) =>
  jest.mocked(addNetworkStateListener).mock.lastCall?.[0]({ isConnected })
const waitForResponses = () => new Promise(setImmediate)

test('the listener is called first for an offline start, and then for the restored connection', async () => {
  const listener = jest.fn()
  onNetworkChange(listener)
  await waitForResponses()
  emitNetworkState(true)
  expect(listener.mock.calls).toEqual([[false], [true]])
})

test('a network change during the first check overrides the result of that check', async () => {
  const listener = jest.fn()
  onNetworkChange(listener)
  // Sent before the check's promise has resolved, so its offline result is dropped.
  emitNetworkState(true)
  await waitForResponses()
  expect(listener.mock.calls).toEqual([[true]])
})
