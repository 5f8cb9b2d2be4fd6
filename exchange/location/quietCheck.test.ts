import { onlineManager } from '@tanstack/react-query'
import { renderHook } from '@testing-library/react-native'
import { useLocationStore } from './useLocationStore'
import { useQuietLocationCheck } from './useQuietLocationCheck'

jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ authenticated: true }) }))

test('a check that came to nothing is made again when the connection is back, and no other is', () => {
  const resolveIfGranted = jest.fn()
  useLocationStore.setState({ status: 'unavailable', resolveIfGranted })
  renderHook(useQuietLocationCheck)
  const reconnect = () => {
    onlineManager.setOnline(false)
    onlineManager.setOnline(true)
  }
  reconnect()
  expect(resolveIfGranted).toHaveBeenCalledTimes(1)
  useLocationStore.setState({ status: 'blocked' })
  reconnect()
  expect(resolveIfGranted).toHaveBeenCalledTimes(1)
})
