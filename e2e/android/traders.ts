/** For walks of players who trade. */
import { useLocationStore } from '@quorvex/exchange/location'
import { useSlip } from '@quorvex/exchange/slip'
import { device, see } from './phone'
import { control } from './service'

export const DENVER = { latitude: 39.74, longitude: -104.99 }
export const HOME = ['Winner', 'home'] as const
export const AWAY = ['Winner', 'away'] as const

export const cash = (amount: string) => see(`Cash, ${amount} available. Open your wallet`)

/** Each test opens the app anew, where real money may be spent, and makes or loses no cent. */
export function eachAnew() {
  beforeEach(() => {
    useSlip.getState().clear()
    useLocationStore.getState().reset()
    // Tall, so that all of a page is drawn.
    device.screen = { width: 412, height: 2_000 }
    device.location = 'granted'
    device.place = DENVER
    device.breaksOff = undefined
  })
  afterEach(async () => expect(await control('/audit')).toMatchObject({ balanced: true }))
}
