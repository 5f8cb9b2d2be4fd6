import { addNetworkStateListener } from 'expo-network'
import { onNetworkChange } from './network'

jest.mock('expo-network', () => ({
  addNetworkStateListener: jest.fn(() => ({ remove: () => undefined })),
  getNetworkStateAsync: jest.fn(async () => ({ isConnected: false })),
}))

const systemTells = (isConnected: boolean) =>
  jest.mocked(addNetworkStateListener).mock.lastCall?.[0]({ isConnected })
const answered = () => new Promise(setImmediate)

test('an app that starts offline is told so first, and then that the connection is back', async () => {
  const told = jest.fn()
  onNetworkChange(told)
  await answered()
  systemTells(true)
  expect(told.mock.calls).toEqual([[false], [true]])
})

test('a network change during the first check overrides the result of that check', async () => {
  const told = jest.fn()
  onNetworkChange(told)
  systemTells(true)
  await answered()
  expect(told.mock.calls).toEqual([[true]])
})
