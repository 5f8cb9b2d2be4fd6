import { createStore, useStore } from 'zustand'

/** How many native windows cover the app's own; what is drawn there can't be seen beneath them. */
const openOverlays = createStore(() => 0)

/** Counts a window until the returned release is called; releasing twice counts once. */
export function registerNativeOverlay(): () => void {
  openOverlays.setState(count => count + 1)
  let isOpen = true
  return () => {
    if (!isOpen) return
    isOpen = false
    openOverlays.setState(count => count - 1)
  }
}

export function getNativeOverlayCount(): number {
  return openOverlays.getState()
}

export function useNativeOverlayCount(): number {
  return useStore(openOverlays)
}
