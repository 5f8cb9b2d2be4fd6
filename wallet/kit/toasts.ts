/**
 * Carries short messages from calling code to whoever has subscribed. The four methods named after
 * a type go through `show`, which fills in the defaults and an id, and `notify` then calls the
 * listeners in the order in which they subscribed. Nothing is stored or queued here, and
 * `duration` is just passed on.
 */
export type KitToastType = 'success' | 'error' | 'info' | 'warning'

export type KitToast = {
  id: string
  /** Shown above the description. */
  title?: string
  description: string
  type: KitToastType
  /** Milliseconds. */
  duration: number
}

type KitToastOptions = {
  title?: string
  description: string
  type?: KitToastType
  duration?: number
}
type Listener = (toast: KitToast) => void

export const TOAST_MS = 3_000
const ERROR_TOAST_MS = 4_000

/** Passes toasts to the `ToastContainer`. They are lost if there is none on the screen. */
class ToastManager {
  private listeners: Listener[] = []

  notify(toast: KitToast) {
    for (const listener of this.listeners) listener(toast)
  }

  show({ title, description, type = 'info', duration = TOAST_MS }: KitToastOptions) {
    // Drops the leading "0." of the base-36 text: 0.5 is "0.i", which gives "i".
    const id = Math.random().toString(36).slice(2)
    this.notify({ id, title, description, type, duration })
  }

  success(description: string, title?: string) {
    this.show({ title, description, type: 'success' })
  }

  error(description: string, title?: string) {
    this.show({ title, description, type: 'error', duration: ERROR_TOAST_MS })
  }

  info(description: string, title?: string) {
    this.show({ title, description, type: 'info' })
  }

  warning(description: string, title?: string) {
    this.show({ title, description, type: 'warning' })
  }

  /** Returns the unsubscribe function. */
  subscribe(listener: Listener): () => void {
    // Makes a new array instead of pushing, so that a `notify` in progress finishes its loop over
    // the old one.
    this.listeners = [...this.listeners, listener]
    return () => {
      // Removes by identity: a function that was subscribed twice is gone after one unsubscribe.
      this.listeners = this.listeners.filter(other => other !== listener)
    }
  }
}

export const toast = new ToastManager()
