/*
 * Runs the inbox and the settings screen against a mocked service, with a real query client, to
 * check what the player sees when answers are refused, late or overtaken by a push. mockInbox sets
 * what the service returns, open renders a page with an empty cache, and mockPush delivers a
 * notification as if it had just arrived. Where the timing matters, a test holds on to a promise's
 * resolve or reject function and calls it inside act.
 */
import { NotificationsV2Api } from '@quorvex/api'
import { makeQueryClient } from '@quorvex/frame/queries'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { ThemeProvider, toast } from '@quorvex/ui'
import { notifyManager, type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen, userEvent, waitFor } from '@testing-library/react-native'
import { router } from 'expo-router'
import type { ReactNode } from 'react'
import { NotificationSettingsScreen } from './NotificationSettingsScreen'
import { NotificationsScreen } from './NotificationsScreen'
import { useNotificationsRealtime } from './useNotificationsRealtime'

type Row = NotificationsV2Api.InboxNotification
type Arrival = { data: Row; unread_count: number }

/**
 * Holds the listener that the page registers, so that a test can call it to deliver a
 * notification. The name has to begin with "mock": Jest moves jest.mock calls to the top and
 * rejects factories that refer to other outside variables.
 */
let mockPush = (_arrival: Arrival) => {}
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  NotificationsV2Api: {
    getNotifications: jest.fn(),
    getUnreadCount: jest.fn(),
    markNotificationsRead: jest.fn(),
    archiveNotifications: jest.fn(),
    recordNotificationClick: jest.fn(),
    getNotificationPreferences: jest.fn(),
    updateNotificationPreferences: jest.fn(),
    getDevices: async () => ({ devices: [] }),
  },
}))
const service = jest.mocked(NotificationsV2Api)
jest.mock('@quorvex/frame/realtime', () => ({
  ...jest.requireActual('@quorvex/frame/realtime'),
  // The kind is ignored and the latest listener replaces the one before, so a push reaches the
  // listener from the most recent render.
  usePush: (_kind: string, listener: typeof mockPush) => {
    mockPush = listener
  },
}))
jest.mock('./push/useDeviceRegistration', () => ({ useDeviceRegistration: () => undefined }))
jest.mock('./push/PushPermissionCard', () => ({ PushPermissionCard: () => null }))
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))

// By default, queries notify components in a timeout, which would run after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

/**
 * The title doubles as the ID, so rows need different titles to count as different notifications.
 */
const row = (title: string, details: Partial<Row> = {}): Row => ({
  notification_id: title,
  title,
  category: 'trading.fills',
  state: 'unread',
  created_at: new Date().toISOString(),
  ...details,
})

/**
 * Kept outside open so that afterEach can clear the cache of the client that the test used.
 */
let queryClient: QueryClient

function open(page: ReactNode) {
  queryClient = makeQueryClient()
  const session = { ...NOT_STARTED, ready: true, authenticated: true, playerId: '1' }
  return render(
    <QueryClientProvider client={queryClient}>
      <ApiContext value={session}>
        <ThemeProvider>{page}</ThemeProvider>
      </ApiContext>
    </QueryClientProvider>,
  )
}

/** Mocks an inbox with these rows. The service filters them by category. */
function mockInbox(rows: Row[]) {
  // Counts all rows whatever their category, so filtered lists carry the same total as the full
  // one.
  const unread_count = rows.filter(({ state }) => state === 'unread').length
  service.getUnreadCount.mockResolvedValue({ unread_count })
  service.getNotifications.mockImplementation(async ({ category } = {}) => ({
    notifications: rows.filter(each => !category || each.category === category),
    unread_count,
  }))
}

afterEach(() => {
  queryClient.clear()
  jest.restoreAllMocks()
})

const press = (name: string) => userEvent.press(screen.getByRole('button', { name }))

test('if the service refuses to archive notifications, they come back with an error message', async () => {
  mockInbox([row('First')])
  const shownToast = jest.spyOn(toast, 'error').mockImplementation(() => undefined)
  open(<NotificationsScreen />)
  await screen.findByText('First')
  let refuse = (_refusal: Error) => {}
  // A promise runs its executor at once, so refuse is already the real reject function when the
  // test calls it. Until then the request stays pending.
  service.archiveNotifications.mockReturnValue(new Promise((_, reject) => (refuse = reject)))
  await userEvent.longPress(screen.getByRole('button', { name: 'First' }))
  await press('Archive 1')
  // The row is gone although the service hasn't answered yet: the list is changed ahead of the
  // response and has to be restored after a refusal.
  expect(screen.queryByText('First')).toBeNull()
  await act(async () => refuse(new Error('The archive is closed.')))
  expect(await screen.findByText('First')).toBeTruthy()
  expect(shownToast.mock.lastCall?.[0]).toBe('Could not archive — The archive is closed.')
})

/**
 * Runs the realtime hook together with the screen, so that mockPush becomes the hook's listener.
 */
function LiveInbox() {
  useNotificationsRealtime()
  return <NotificationsScreen />
}

test('an important notification shows a toast with a link, and is added only to the lists of its category', async () => {
  mockInbox([row('Deposit received', { category: 'account.money' })])
  const shownToast = jest.spyOn(toast, 'info').mockImplementation(() => undefined)
  open(<LiveInbox />)
  await screen.findByText('Deposit received')
  // Opening this filter loads a second list, so the arrival can be checked against one list that
  // it belongs to and one that it doesn't.
  await press('Wallet')
  expect(await screen.findByText('Deposit received')).toBeTruthy()

  const link = { pathname: '/portfolio' }
  const result = { category: 'contests.results', importance: 'high', link } as const
  await act(async () => mockPush({ data: row('You came 2nd', result), unread_count: 2 }))
  // The pushed count is shown even though the new row stays out of the list that is open.
  expect(screen.getByText('2 unread')).toBeTruthy()
  expect(screen.queryByText('You came 2nd')).toBeNull()
  await press('All')
  expect(await screen.findByText('You came 2nd')).toBeTruthy()

  const [words, options] = shownToast.mock.lastCall ?? []
  expect(words).toBe('You came 2nd')
  // Pressing the toast's action has to lead to the link. The matcher allows further fields in the
  // route, such as params.
  options?.action?.onPress()
  expect(router.push).toHaveBeenCalledWith(expect.objectContaining(link))
})

test('an outdated response doesn’t replace an unread count that was pushed in the meantime', async () => {
  mockInbox([row('First')])
  let answer = (_count: NotificationsV2Api.UnreadCount) => {}
  // Replaces the immediate answer from mockInbox, so the count is still being requested when the
  // push arrives.
  service.getUnreadCount.mockReturnValue(new Promise(resolve => (answer = resolve)))
  open(<LiveInbox />)
  // Neither the count nor the list has arrived at this point, so the subtitle must not claim that
  // everything is read.
  expect(screen.queryByText('You are all caught up')).toBeNull()
  await screen.findByText('First')
  await act(async () => mockPush({ data: row('Second'), unread_count: 2 }))
  // This answer belongs to a request made before the push, so its 1 must not replace the pushed 2.
  await act(async () => answer({ unread_count: 1 }))
  expect(screen.getByText('2 unread')).toBeTruthy()
})

test('quiet hours need a start and an end, and typed ones are kept while another setting is saved', async () => {
  // Plays the service's stored preferences: updates change it and later reads return it, so
  // reopening the page shows what was really saved.
  let kept: NotificationsV2Api.NotificationPreferences = {
    matrix: { 'trading.expiry': { push: true } },
  }
  service.getNotificationPreferences.mockImplementation(async () => kept)
  service.updateNotificationPreferences.mockImplementation(async change => {
    // A change holds either switch updates or quiet hours, and the presence of "updates" tells
    // which. Only the first switch update is applied, which is enough for the single press in this
    // test.
    if ('updates' in change) {
      const [update] = change.updates
      kept = { ...kept, matrix: { 'trading.expiry': { push: update?.enabled } } }
    } else {
      const { quiet_start, quiet_end, timezone } = change
      kept = { ...kept, quiet_start: quiet_start ?? '', quiet_end: quiet_end ?? '', timezone }
    }
    return kept
  })
  jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  const settings = open(<NotificationSettingsScreen />)
  fireEvent.changeText(await screen.findByLabelText('From'), '22:00')
  await press('Save quiet hours')
  expect(screen.getByText('Set both a start and an end, or clear both')).toBeTruthy()
  expect(service.updateNotificationPreferences).not.toHaveBeenCalled()

  await userEvent.press(screen.getByRole('switch', { name: 'Unmatched orders push' }))
  await waitFor(() => expect(kept.matrix['trading.expiry']?.push).toBe(false))
  // Saving the switch returns preferences without quiet hours, and these must not wipe out the
  // time that was typed but not yet saved.
  expect(screen.getByLabelText('From').props.value).toBe('22:00')

  // Typed in the 12-hour form to show that the value is converted before it is sent: the service
  // receives 07:00.
  fireEvent.changeText(screen.getByLabelText('To'), '7:00 AM')
  await press('Save quiet hours')
  expect(await screen.findByText(/^Times are in /)).toBeTruthy()
  expect(kept).toMatchObject({ quiet_start: '22:00', quiet_end: '07:00' })

  // The second open creates a new query client, so the values checked below come from the mocked
  // service and not from the earlier cache.
  settings.unmount()
  open(<NotificationSettingsScreen />)
  expect((await screen.findByLabelText('From')).props.value).toBe('22:00')
  expect(screen.getByLabelText('To').props.value).toBe('07:00')
  expect(screen.getByRole('switch', { name: 'Unmatched orders push' })).not.toBeChecked()
})

test('if quiet hours can’t be cleared, they are still shown, and the error stays until a retry succeeds', async () => {
  const kept = { matrix: {}, quiet_start: '22:00', quiet_end: '07:00' }
  service.getNotificationPreferences.mockResolvedValue(kept)
  // Applies to the first update only. Later calls get the resolved value set in the next line.
  service.updateNotificationPreferences.mockRejectedValueOnce(new Error('Not now.'))
  service.updateNotificationPreferences.mockResolvedValue(kept)
  // The 7 acts as the toast's ID, which the last step expects to be passed to dismiss.
  jest.spyOn(toast, 'error').mockImplementation(() => 7)
  const shownToast = jest.spyOn(toast, 'success').mockImplementation(() => undefined)
  const dismiss = jest.spyOn(toast, 'dismiss').mockImplementation(() => undefined)
  open(<NotificationSettingsScreen />)
  await screen.findByDisplayValue('22:00')
  await press('Clear')
  expect(await screen.findByDisplayValue('22:00')).toBeTruthy()
  expect(screen.getByLabelText('To').props.value).toBe('07:00')

  // Another setting is saved successfully in between. That must leave the error in place, since
  // the quiet hours still haven't been cleared.
  await userEvent.press(screen.getByRole('switch', { name: 'Unmatched orders push' }))
  await waitFor(() => expect(shownToast).toHaveBeenCalledTimes(1))
  expect(dismiss).not.toHaveBeenCalled()
  await press('Clear')
  await waitFor(() => expect(dismiss).toHaveBeenCalledWith(7))
})
