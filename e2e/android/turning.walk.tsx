/*
 * Sets the screen's size before the app opens, then expects portrait for a phone's size, whichever
 * side is longer, and the default orientation for a tablet's.
 */
import { device, openApp, orientation } from './phone'

test.each([
  ['a phone stays upright', { width: 412, height: 915 }, 'portrait'],
  ['a phone that was held sideways, too', { width: 915, height: 412 }, 'portrait'],
  ['a tablet turns freely', { width: 1280, height: 800 }, 'default'],
])('%s', async (_what, screen, expected) => {
  device.screen = screen
  await openApp('/sign-in')
  expect(orientation()).toBe(expected)
})
