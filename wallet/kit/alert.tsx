import { Alert, type AlertButton } from 'react-native'

export type KitAlertButton = Pick<AlertButton, 'text' | 'style'> & { onPress?: () => void }

/** Shows a dialog of the system. */
export function alert(title: string, message?: string, buttons?: KitAlertButton[]) {
  Alert.alert(title, message, buttons)
}

/** Only needed in browsers, where the app has to render the dialog. */
export function AlertHost() {
  return null
}
