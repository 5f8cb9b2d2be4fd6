import { isRunningInExpoGo } from 'expo'
import { storage } from './storage'

/** "undetermined": the system would still ask the player. */
export type PushPermissionState = 'granted' | 'undetermined' | 'denied' | 'unsupported'

/** A category of notifications, which the player can mute in the system's settings. */
export type PushChannel = { id: string; name: string; importance: 'high' | 'default' }

/** The data that the sender has attached to a notification. */
export type PushData = Record<string, unknown>

/** Push notifications, which arrive even while the app is closed. */
export const push = {
  async permission(): Promise<PushPermissionState> {
    const service = await pushService()
    if (!service) return 'unsupported'
    const { granted, canAskAgain } = await service.getPermissionsAsync()
    if (granted) return 'granted'
    return canAskAgain ? 'undetermined' : 'denied'
  },

  async askPermission(): Promise<PushPermissionState> {
    const service = await pushService()
    if (!service) return 'unsupported'
    return (await service.requestPermissionsAsync()).granted ? 'granted' : 'denied'
  },

  async setChannels(channels: PushChannel[]): Promise<void> {
    const service = await pushService()
    if (!service) return
    const { HIGH, DEFAULT } = service.AndroidImportance
    await Promise.all(
      channels.map(({ id, name, importance }) =>
        service.setNotificationChannelAsync(id, {
          name,
          importance: importance === 'high' ? HIGH : DEFAULT,
          showBadge: true,
        }),
      ),
    )
  },

  /**
   * Returns the token with which the push relay reaches this device. The relay only serves registered
   * projects.
   */
  async token(projectId: string | undefined): Promise<string | undefined> {
    const service = projectId ? await pushService() : undefined
    return (await service?.getExpoPushTokenAsync({ projectId }))?.data
  },

  async dismissAll(): Promise<void> {
    await (await pushService())?.dismissAllNotificationsAsync()
  },

  /** Sets the number on the app's icon. 0 removes it. Throws if the system refuses. */
  async setBadge(count: number): Promise<void> {
    const isSet = await (await pushService())?.setBadgeCountAsync(count)
    if (isSet === false) throw new Error('The badge was not set')
  },

  /**
   * Sets which notifications show a banner and play a sound while the app is open: those for which `isNews`
   * returns true.
   */
  async whileOpen(isNews: (data: PushData) => boolean): Promise<void> {
    const service = await pushService()
    service?.setNotificationHandler({
      handleNotification: async ({ request: { content } }) => {
        const shows = isNews(content.data ?? {})
        return {
          shouldShowBanner: shows,
          shouldPlaySound: shows && content.sound !== null,
          shouldShowList: true,
          shouldSetBadge: true,
        }
      },
    })
  },

  /**
   * Calls the listener once for each notification that the player taps, including the one that started the
   * app. Returns the function that unsubscribes.
   */
  onTap(listener: (data: PushData) => void): () => void {
    let end = () => {}
    let isOver = false
    void Promise.all([pushService(), tappedBefore()]).then(([service, tapped]) => {
      if (!service || isOver) return
      const hear = ({ notification: { request } }: Tap) => {
        service.clearLastNotificationResponse()
        if (tapped.has(request.identifier)) return
        tapped.add(request.identifier)
        void storage.set(TAPPED, JSON.stringify([...tapped].slice(-MOST_TAPS)))
        listener(request.content.data ?? {})
      }
      const subscription = service.addNotificationResponseReceivedListener(hear)
      end = () => subscription.remove()
      const first = service.getLastNotificationResponse()
      if (first) hear(first)
    })
    return () => {
      isOver = true
      end()
    }
  },
}

type Tap = { notification: { request: { identifier: string; content: { data?: PushData } } } }

const TAPPED = 'tapped-notifications'
const MOST_TAPS = 100

let tappedNotifications: Promise<Set<string>> | undefined

/**
 * Returns the ids of the notifications that have been opened. Android reports the tap that started the app
 * again whenever it recreates the app's screen, even days later and after it has closed the app. The same tap
 * may also arrive as an event.
 */
function tappedBefore(): Promise<Set<string>> {
  tappedNotifications ??= storage
    .get(TAPPED)
    .then(text => new Set<string>(JSON.parse(text ?? '[]')))
    .catch(() => new Set())
  return tappedNotifications
}

/** Expo Go has no push notifications: there, the library throws as soon as it is loaded. */
async function pushService() {
  return isRunningInExpoGo() ? undefined : import('expo-notifications')
}
