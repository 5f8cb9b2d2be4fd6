import { APIOverrides, NotificationsV2Api } from '@quorvex/api'
import { type PushPermissionState, push } from '@quorvex/platform/push'
import Constants from 'expo-constants'
import { NOTIFICATION_CATEGORIES, OTHER_CHANNEL } from './categories'

/**
 * Resolves when the device's last unregistration has ended. The next registration waits for it, because that
 * request could otherwise arrive later and remove the new registration.
 */
let unregistration: Promise<unknown> = Promise.resolve()

/** Reads the permission without asking the player. */
export function getPermissionState(): Promise<PushPermissionState> {
  return push.permission()
}

/** Asks the player with the system's own dialog. */
export async function requestPermission(): Promise<PushPermissionState> {
  // Create the channels first, because the system shows them as soon as the player has answered.
  await push.setChannels([...NOTIFICATION_CATEGORIES, OTHER_CHANNEL])
  return push.askPermission()
}

/** Registers the device for push notifications, if the player has allowed them. */
export async function syncDevice(): Promise<{ install_id: string } | null> {
  if ((await getPermissionState()) !== 'granted') return null
  const expo_token = await push.token(projectId())
  if (!expo_token) return null

  const install_id = await APIOverrides.getDistinctID()
  await unregistration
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
 * Removes the player's notifications from the device and unregisters it at the service. Doesn't wait for the
 * service, and ignores failures, so that the player is signed out even if they close the app right away.
 */
export async function releaseDevice(): Promise<void> {
  void Promise.allSettled([push.dismissAll(), push.setBadge(0)])
  const id = await APIOverrides.getDistinctID()
  // Start this request first, while the access token is still there.
  const request = NotificationsV2Api.signOutDevice(id)
  const sessionStored = storeSessionForRetry().catch(() => undefined)
  unregistration = Promise.all([request, sessionStored])
    .then(() => APIOverrides.forgetSignedOutToken())
    .catch(() => undefined)
  await sessionStored
}

/**
 * Stores the player's session, so that the device can still be unregistered later if the request fails.
 * Without the permission, no notification can appear, so there is no need.
 */
async function storeSessionForRetry(): Promise<void> {
  if ((await getPermissionState()) === 'granted') await APIOverrides.keepSignedOutToken()
}

/**
 * Unregisters the device for a player who signed out while the service couldn't be reached. Their
 * notifications would still arrive here otherwise.
 */
export async function finishUnregistration(): Promise<void> {
  const id = await APIOverrides.getDistinctID()
  unregistration = unregistration
    .then(() =>
      APIOverrides.withSignedOutToken(id, async accessToken => {
        await NotificationsV2Api.signOutDevice(id, accessToken)
        await push.dismissAll()
      }),
    )
    .catch(() => undefined)
  await unregistration
}

/** Returns the app's id at the push relay. A build that was never registered there has none. */
function projectId(): string | undefined {
  return Constants.expoConfig?.extra?.eas?.projectId
}
