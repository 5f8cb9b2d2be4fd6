import { APIOverrides, NotificationsV2Api } from '@quorvex/api'
import { within } from '@quorvex/platform/pause'
import { type PushPermissionState, push } from '@quorvex/platform/push'
import Constants from 'expo-constants'
import { NOTIFICATION_CATEGORIES, OTHER_CHANNEL } from './categories'

/** Longer than this, no sign-out waits for the service. */
const LONGEST_RELEASE_MS = 3_000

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
 * Leaves nothing of the player on the device, nor the device with the player. Sign-out waits for it:
 * no step holds up the others, and neither a failure nor a dead connection holds up the sign-out.
 */
export async function releaseDevice(): Promise<void> {
  const leaving = APIOverrides.getDistinctID().then(id => NotificationsV2Api.signOutDevice(id))
  letGo = leaving.catch(() => undefined)
  const steps = Promise.allSettled([leaving, push.dismissAll(), push.setBadge(0)])
  const [left] = (await within(LONGEST_RELEASE_MS, steps)) ?? []
  const mayRing = await getPermissionState().catch(() => undefined)
  if (left?.status === 'fulfilled' || mayRing !== 'granted') return
  await APIOverrides.keepLeftSession().catch(() => undefined)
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
