/*
 * Checks which page a pressed notification opens, and that the click is reported even if its link
 * is refused. The router and the service are mocked, so nothing is really opened or sent.
 */
import { NotificationsV2Api } from '@quorvex/api'
import { router } from 'expo-router'
import { openNotification } from './openNotification'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))
jest.mock('@quorvex/api', () => ({ NotificationsV2Api: { recordNotificationClick: jest.fn() } }))

// The mocks are shared by the whole file, so without this the checks for no call and for a single
// call would include earlier tests.
afterEach(() => jest.clearAllMocks())

test('pressing a notification opens its page and reports the click with the notification and delivery IDs', () => {
  const link = { pathname: '/portfolio/order/[id]', params: { id: '88' } }
  openNotification({ notification_id: '7', link }, '31')
  expect(router.push).toHaveBeenCalledWith(link)
  expect(NotificationsV2Api.recordNotificationClick).toHaveBeenCalledWith('7', '31')
})

test.each(['javascript:alert(1)', '//other.example', 'http://other.example', undefined])(
  'a notification that links to %s opens no page, but the click is reported',
  pathname => {
    openNotification({ notification_id: '7', link: { pathname } })
    expect(router.push).not.toHaveBeenCalled()
    expect(NotificationsV2Api.recordNotificationClick).toHaveBeenCalledTimes(1)
  },
)
