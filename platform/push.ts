import { isRunningInExpoGo } from 'expo'
import { storage } from './storage'

/** "undetermined" while the system would still show its question. */
export type PushPermissionState = 'granted' | 'undetermined' | 'denied' | 'unsupported'

/** What the player can silence by itself in the system's settings. */
export type PushChannel = { id: string; name: string; importance: 'high' | 'default' }

/** What the sender put beside a notification's text. */
export type PushData = Record<string, unknown>

/** Notifications that reach the device while the app is closed. */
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

  /** This device's address at the push relay, which serves only projects it knows. */
  async token(projectId: string | undefined): Promise<string | undefined> {
    const service = projectId ? await pushService() : undefined
    return (await service?.getExpoPushTokenAsync({ projectId }))?.data
  },

  async dismissAll(): Promise<void> {
    await (await pushService())?.dismissAllNotificationsAsync()
  },

  /** The number on the app's icon; 0 takes it away. Fails also where the system refuses without an error. */
  async setBadge(count: number): Promise<void> {
    const isSet = await (await pushService())?.setBadgeCountAsync(count)
    if (isSet === false) throw new Error('The badge was not set')
  },

  /** Of what arrives while the app is open, only news shows and sounds. */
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
   * Hands over every tap on a notification once, the one that started the app too. Returns the way to end
   * it.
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
 * The notifications that have been opened. The tap that started the app may come as an event, too, and Android tells it
 * again whenever it builds the screen anew: also days and many other taps later, when it has ended the app meanwhile.
 */
function tappedBefore(): Promise<Set<string>> {
  tappedNotifications ??= storage
    .get(TAPPED)
    .then(text => new Set<string>(JSON.parse(text ?? '[]')))
    .catch(() => new Set())
  return tappedNotifications
}

/** The ready-made development client has no push service: there the library throws on loading. */
async function pushService() {
  return isRunningInExpoGo() ? undefined : import('expo-notifications')
}
