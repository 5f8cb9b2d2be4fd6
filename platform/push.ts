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
    const service = await loadNotifications()
    if (!service) return 'unsupported'
    const { granted, canAskAgain } = await service.getPermissionsAsync()
    if (granted) return 'granted'
    return canAskAgain ? 'undetermined' : 'denied'
  },

  async askPermission(): Promise<PushPermissionState> {
    const service = await loadNotifications()
    if (!service) return 'unsupported'
    return (await service.requestPermissionsAsync()).granted ? 'granted' : 'denied'
  },

  async setChannels(channels: PushChannel[]): Promise<void> {
    const service = await loadNotifications()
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
    const service = projectId ? await loadNotifications() : undefined
    return (await service?.getExpoPushTokenAsync({ projectId }))?.data
  },

  async dismissAll(): Promise<void> {
    await (await loadNotifications())?.dismissAllNotificationsAsync()
  },

  /** Sets the number on the app's icon. 0 removes it. Throws if the system refuses. */
  async setBadge(count: number): Promise<void> {
    const isSet = await (await loadNotifications())?.setBadgeCountAsync(count)
    if (isSet === false) throw new Error('The badge was not set')
  },

  /**
   * Sets which notifications show a banner and play a sound while the app is open: those for which `shouldShow`
   * returns true.
   */
  async setForegroundFilter(shouldShow: (data: PushData) => boolean): Promise<void> {
    const service = await loadNotifications()
    service?.setNotificationHandler({
      handleNotification: async ({ request: { content } }) => {
        const isShown = shouldShow(content.data ?? {})
        return {
          shouldShowBanner: isShown,
          shouldPlaySound: isShown && content.sound !== null,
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
    let unsubscribe = () => {}
    let isCancelled = false
    void Promise.all([loadNotifications(), readOpenedIds()]).then(([service, openedIds]) => {
      if (!service || isCancelled) return
      const handleTap = ({ notification: { request } }: Tap) => {
        service.clearLastNotificationResponse()
        if (openedIds.has(request.identifier)) return
        openedIds.add(request.identifier)
        void storage.set(OPENED_KEY, JSON.stringify([...openedIds].slice(-MAX_OPENED)))
        listener(request.content.data ?? {})
      }
      const subscription = service.addNotificationResponseReceivedListener(handleTap)
      unsubscribe = () => subscription.remove()
      const lastResponse = service.getLastNotificationResponse()
      if (lastResponse) handleTap(lastResponse)
    })
    return () => {
      isCancelled = true
      unsubscribe()
    }
  },
}

type Tap = { notification: { request: { identifier: string; content: { data?: PushData } } } }

const OPENED_KEY = 'tapped-notifications'
const MAX_OPENED = 100

let openedNotifications: Promise<Set<string>> | undefined

/**
 * Returns the ids of the notifications that have been opened. Android reports the tap that started the app
 * again whenever it recreates the app's screen, even days later and after it has closed the app. The same tap
 * may also arrive as an event.
 */
function readOpenedIds(): Promise<Set<string>> {
  openedNotifications ??= storage
    .get(OPENED_KEY)
    .then(text => new Set<string>(JSON.parse(text ?? '[]')))
    .catch(() => new Set())
  return openedNotifications
}

/** Expo Go has no push notifications: there, the library throws as soon as it is loaded. */
async function loadNotifications() {
  return isRunningInExpoGo() ? undefined : import('expo-notifications')
}
