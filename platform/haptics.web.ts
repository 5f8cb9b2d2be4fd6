export type TapStrength = 'light' | 'medium'

const TAP_MS = { light: 10, medium: 20 }
const SUCCESS_MS = [20, 60, 20]

export function tapFeedback(strength: TapStrength = 'light'): void {
  vibrate(TAP_MS[strength])
}

export function successFeedback(): void {
  vibrate(SUCCESS_MS)
}

function vibrate(pattern: VibratePattern) {
  // Until the player has pressed something on the page, browsers refuse to vibrate, and log a warning for
  // each attempt.
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(pattern)
}
