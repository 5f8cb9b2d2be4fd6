/*
 * Checks that notification channels are created when the player turns notifications on, and not by
 * merely opening the settings page.
 */
import { device, screenText, see, tap } from './phone'
import { openAppAsNewPlayer } from './steps'

const createdChannels = () => device.log.filter(entry => entry.startsWith('made channel '))

test('turning on notifications creates a channel in the system’s settings for each category', async () => {
  device.push = 'undetermined'
  await openAppAsNewPlayer('/account/notifications')
  await see('What to send')
  // This runs after the page has rendered, so channels made on opening would show.
  expect(createdChannels()).toEqual([])
  await tap('Turn on notifications')
  await see('What to send')
  expect(createdChannels()).toHaveLength(15)
  expect(screenText()).not.toContain('Turn on notifications')
})
