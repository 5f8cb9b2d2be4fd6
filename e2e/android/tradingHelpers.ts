/** Helpers for tests in which players trade. */
import { useLocationStore } from '@quorvex/exchange/location'
import { useSlip } from '@quorvex/exchange/slip'
import { device, see } from './phone'
import { control } from './service'

export const DENVER = { latitude: 39.74, longitude: -104.99 }
export const HOME = ['Winner', 'home'] as const
export const AWAY = ['Winner', 'away'] as const

export const seeCash = (amount: string) => see(`Cash, ${amount} available. Open your wallet`)

/**
 * Before each test, resets the phone and the app's state, with a location where real money is allowed.
 * After each test, checks that the service's ledger is balanced.
 */
export function resetBeforeEach() {
  beforeEach(() => {
    useSlip.getState().clear()
    useLocationStore.getState().reset()
    // Lists render only the rows that fit the screen, so a tall screen shows the whole page.
    device.screen = { width: 412, height: 2_000 }
    device.location = 'granted'
    device.position = DENVER
    device.truncatedResponses = undefined
  })
  afterEach(async () => expect(await control('/audit')).toMatchObject({ balanced: true }))
}
