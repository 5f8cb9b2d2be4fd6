import { createStore, useStore } from 'zustand'

type Overlay = { close?: () => void }

/** The open native windows. They cover the app's own window, so nothing in that is visible. */
const openOverlays = createStore<Overlay[]>(() => [])

/**
 * Registers a native window, and returns the function that removes it. That function may be called twice.
 * `close` asks the owner to close the window. It does nothing while the window has to stay open.
 */
export function registerNativeOverlay(close?: () => void): () => void {
  const overlay = { close }
  openOverlays.setState(open => [...open, overlay], true)
  return () => {
    if (openOverlays.getState().includes(overlay)) {
      openOverlays.setState(open => open.filter(other => other !== overlay), true)
    }
  }
}

export function getNativeOverlayCount(): number {
  return openOverlays.getState().length
}

export function useNativeOverlayCount(): number {
  return useStore(openOverlays, open => open.length)
}

/**
 * Opens a page that was requested from outside the screens, for example by a push notification. Native
 * windows would cover the page, so this asks them to close, the newest first. If one has to stay open, the
 * page opens when that one has closed as well.
 */
export function closeOverlaysThen(open: () => void) {
  if (getNativeOverlayCount() === 0) return open()
  const stopWaiting = openOverlays.subscribe(overlays => {
    if (overlays.length > 0) return
    stopWaiting()
    open()
  })
  for (const { close } of [...openOverlays.getState()].reverse()) close?.()
}
