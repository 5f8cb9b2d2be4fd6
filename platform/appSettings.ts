import { Linking } from 'react-native'

/** Opens this app's page in the system's settings, which contains its permissions. Undefined in browsers. */
export const openAppSettings: (() => Promise<void>) | undefined = () => Linking.openSettings()

/** Opens the system's location settings. Undefined in browsers. */
export const openLocationSettings: (() => Promise<void>) | undefined = () =>
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS')
