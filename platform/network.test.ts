import { addNetworkStateListener } from 'expo-network'
import { onNetworkChange } from './network'

jest.mock('expo-network', () => ({
  addNetworkStateListener: jest.fn(() => ({ remove: () => undefined })),
  getNetworkStateAsync: jest.fn(async () => ({ isConnected: false })),
}))

const systemTells = (isConnected: boolean) =>
  jest.mocked(addNetworkStateListener).mock.lastCall?.[0]({ isConnected })
const answered = () => new Promise(setImmediate)

test('an app that begins offline hears so first, and then that the line is back', async () => {
  const told = jest.fn()
  onNetworkChange(told)
  await answered()
  systemTells(true)
  expect(told.mock.calls).toEqual([[false], [true]])
})

test('what the system tells meanwhile is newer than the first answer', async () => {
  const told = jest.fn()
  onNetworkChange(told)
  systemTells(true)
  await answered()
  expect(told.mock.calls).toEqual([[true]])
})
