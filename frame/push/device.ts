import { APIOverrides, NotificationsV2Api } from '@quorvex/api'
import { type PushPermissionState, push } from '@quorvex/platform/push'
import Constants from 'expo-constants'
import { NOTIFICATION_CATEGORIES, OTHER_CHANNEL } from './categories'

/** The service may still be letting go of the device: whoever signs in again would lose it to that. */
let letGo: Promise<unknown> = Promise.resolve()

/** Never asks the player. */
export function getPermissionState(): Promise<PushPermissionState> {
  return push.permission()
}

/** Asks the player through the system's own question. */
export async function requestPermission(): Promise<PushPermissionState> {
  // First: the system shows the channels as soon as it has the answer.
  await push.setChannels([...NOTIFICATION_CATEGORIES, OTHER_CHANNEL])
  return push.askPermission()
}

/** Tells the service where to reach this device, once the player has allowed it. */
export async function syncDevice(): Promise<{ install_id: string } | null> {
  if ((await getPermissionState()) !== 'granted') return null
  const expo_token = await push.token(projectId())
  if (!expo_token) return null

  const install_id = await APIOverrides.getDistinctID()
  await letGo
  await NotificationsV2Api.registerDevice({
    install_id,
    kind: 'expo',
    platform: 'android',
    expo_token,
    app_version: Constants.expoConfig?.version ?? '',
    permission: 'granted',
  })
  return { install_id }
}

/**
 * Leaves nothing of the player on the device, nor the device with the player. Sign-out waits only for what the device
 * does by itself, and for no failure: whoever closes the app at once has signed out.
 */
export async function releaseDevice(): Promise<void> {
  void Promise.allSettled([push.dismissAll(), push.setBadge(0)])
  const id = await APIOverrides.getDistinctID()
  // It takes the token along that is still there.
  const leaving = NotificationsV2Api.signOutDevice(id)
  const kept = keepForGoodbye().catch(() => undefined)
  letGo = Promise.all([leaving, kept])
    .then(() => APIOverrides.forgetLeftSession())
    .catch(() => undefined)
  await kept
}

/** Until the service has heard: where nothing can ring, it needn't. */
async function keepForGoodbye(): Promise<void> {
  if ((await getPermissionState()) === 'granted') await APIOverrides.keepLeftSession()
}

/** Whoever signed out while the service didn't hear it would still be told things here. */
export async function finishRelease(): Promise<void> {
  const id = await APIOverrides.getDistinctID()
  letGo = letGo
    .then(() =>
      APIOverrides.finishLeftSession(id, async accessToken => {
        await NotificationsV2Api.signOutDevice(id, accessToken)
        await push.dismissAll()
      }),
    )
    .catch(() => undefined)
  await letGo
}

/** Under which the push relay knows this app; a build that was never registered has none. */
function projectId(): string | undefined {
  return Constants.expoConfig?.extra?.eas?.projectId
}
