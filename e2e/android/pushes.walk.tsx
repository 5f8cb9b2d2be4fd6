import { device, screenText, see, tap } from './phone'
import { openAppAsNewPlayer } from './steps'

const madeChannels = () => device.log.filter(deed => deed.startsWith('made channel '))

test('turning on notifications creates a channel in the system’s settings for each category', async () => {
  device.push = 'undetermined'
  await openAppAsNewPlayer('/account/notifications')
  await see('What to send')
  expect(madeChannels()).toEqual([])
  await tap('Turn on notifications')
  await see('What to send')
  expect(madeChannels()).toHaveLength(15)
  expect(screenText()).not.toContain('Turn on notifications')
})
