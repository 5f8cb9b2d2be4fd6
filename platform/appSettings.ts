import { Linking } from 'react-native'

/** Opens the system's page about this app, where its permissions are. Absent where there is none. */
export const openAppSettings: (() => Promise<void>) | undefined = () => Linking.openSettings()
