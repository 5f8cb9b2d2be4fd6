import { Alert, type AlertButton } from 'react-native'

export type KitAlertButton = Pick<AlertButton, 'text' | 'style'> & { onPress?: () => void }

/** Asks or tells in the system's own dialog. */
export function alert(title: string, message?: string, buttons?: KitAlertButton[]) {
  Alert.alert(title, message, buttons)
}

/** The system draws its dialog by itself. */
export function AlertHost() {
  return null
}
