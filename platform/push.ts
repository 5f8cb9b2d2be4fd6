import { isRunningInExpoGo } from 'expo'

/** "undetermined" while the system would still show its question. */
export type PushPermissionState = 'granted' | 'undetermined' | 'denied' | 'unsupported'

/** What the player can silence by itself in the system's settings. */
export type PushChannel = { id: string; name: string; importance: 'high' | 'default' }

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

  /** The number on the app's icon; 0 takes it away. */
  async setBadge(count: number): Promise<void> {
    await (await pushService())?.setBadgeCountAsync(count)
  },
}

/** The ready-made development client has no push service: there the library throws on loading. */
async function pushService() {
  return isRunningInExpoGo() ? undefined : import('expo-notifications')
}
