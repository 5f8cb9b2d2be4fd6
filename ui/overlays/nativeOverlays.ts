import { createStore, useStore } from 'zustand'

type Overlay = { close?: () => void }

/** The native windows that cover the app's own; what is drawn there can't be seen beneath them. */
const openOverlays = createStore<Overlay[]>(() => [])

/**
 * Counts a window until the returned release is called; releasing twice counts once. `close` asks its
 * owner to hide it, unless it can't be left for now.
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
 * For a page that is asked for from outside: it would open beneath the windows, out of sight. Those that
 * may be left close, the newest first, and the page opens once none is there.
 */
export function uncoverPage(open: () => void) {
  if (getNativeOverlayCount() === 0) return open()
  const stopWaiting = openOverlays.subscribe(overlays => {
    if (overlays.length > 0) return
    stopWaiting()
    open()
  })
  for (const { close } of [...openOverlays.getState()].reverse()) close?.()
}
