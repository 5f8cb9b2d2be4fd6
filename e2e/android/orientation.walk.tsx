/*
 * Checks which orientation the app requests on its sign-in page: portrait for a phone, even one
 * held sideways, and the default for a tablet.
 */
import { device, openApp, orientation } from './phone'

test.each([
  ['a phone stays in portrait orientation', { width: 412, height: 915 }, 'portrait'],
  [
    'a phone that is held sideways stays in portrait orientation',
    { width: 915, height: 412 },
    'portrait',
  ],
  ['a tablet can rotate freely', { width: 1280, height: 800 }, 'default'],
])('%s', async (_what, screen, expected) => {
  device.screen = screen
  await openApp('/sign-in')
  expect(orientation()).toBe(expected)
})
