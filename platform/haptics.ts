import {
  ImpactFeedbackStyle,
  impactAsync,
  NotificationFeedbackType,
  notificationAsync,
} from 'expo-haptics'

export type TapStrength = 'light' | 'medium'

const IMPACT = { light: ImpactFeedbackStyle.Light, medium: ImpactFeedbackStyle.Medium }

export function tapFeedback(strength: TapStrength = 'light'): void {
  impactAsync(IMPACT[strength]).catch(ignoreError)
}

export function successFeedback(): void {
  notificationAsync(NotificationFeedbackType.Success).catch(ignoreError)
}

/** Ignores errors, because some devices can't vibrate, and the screen shows the same feedback. */
function ignoreError() {}
