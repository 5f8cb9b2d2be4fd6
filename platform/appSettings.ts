import { Linking } from 'react-native'

/** Opens the system's page about this app, where its permissions are. Absent where there is none. */
export const openAppSettings: (() => Promise<void>) | undefined = () => Linking.openSettings()

/** Opens the system's page with the switch of its location. Absent where there is none. */
export const openLocationSettings: (() => Promise<void>) | undefined = () =>
  Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS')
