import { device, lookAway, openApp } from './phone'
import { signIn } from './steps'

const FILLS = 'made channel trading.fills'

test('a system that allows notifications unasked has their categories from the start', async () => {
  device.push = 'granted'
  await signIn('/markets')
  expect(device.log).toContain(FILLS)
  expect(device.log.filter(deed => deed.startsWith('made channel '))).toHaveLength(15)
})

test('notifications that the player allows in the system’s settings start at once', async () => {
  device.push = 'denied'
  device.log = []
  await openApp('/markets')
  expect(device.log).not.toContain(FILLS)
  device.push = 'granted'
  await lookAway()
  expect(device.log).toContain(FILLS)
})
