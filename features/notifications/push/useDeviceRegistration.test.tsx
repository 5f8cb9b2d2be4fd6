/*
 * Checks that registration is tried again on a return to the app until `syncDevice` gives a
 * device, and not after that.
 */
import { syncDevice } from '@quorvex/frame/push'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { focusManager } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react-native'
import type { PropsWithChildren } from 'react'
import { useDeviceRegistration } from './useDeviceRegistration'

jest.mock('@quorvex/frame/push', () => ({ syncDevice: jest.fn() }))

const session = { ...NOT_STARTED, ready: true, authenticated: true }
const SignedIn = ({ children }: PropsWithChildren) => (
  <ApiContext value={session}>{children}</ApiContext>
)

const comeBack = () =>
  act(async () => {
    // The focus has to be lost first, as the manager tells its listeners only about changes.
    focusManager.setFocused(false)
    focusManager.setFocused(true)
  })

test('the device is registered when the player returns after allowing notifications in the system’s settings', async () => {
  jest.mocked(syncDevice).mockResolvedValue(null)
  renderHook(useDeviceRegistration, { wrapper: SignedIn })
  await comeBack()
  // One call on mount and one on the return.
  expect(syncDevice).toHaveBeenCalledTimes(2)

  jest.mocked(syncDevice).mockResolvedValue({ install_id: '1' })
  await comeBack()
  await comeBack()
  // The first of these two returns registers the device, so the second makes no call.
  expect(syncDevice).toHaveBeenCalledTimes(3)
})
