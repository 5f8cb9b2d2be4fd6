import { announce } from '@quorvex/platform/announce'

export type ToastKind = 'success' | 'error' | 'warning' | 'info'

type ToastOptions = {
  action?: { label: string; onPress: () => void }
  /** Without it, the toast stays as long as its kind does. */
  durationMs?: number
}

export type ToastEntry = ToastOptions & {
  id: number
  kind: ToastKind
  message: string
  raisedAt: number
}

/** Gives what `dismiss` takes, if there was anything to show it. */
type ShowToast = (message: string, options?: ToastOptions) => number | undefined
export type ToastApi = Record<ToastKind, ShowToast> & {
  dismiss: (id: number) => void
}

type UpdateList = (update: (toasts: ToastEntry[]) => ToastEntry[]) => void

const MOST_AT_ONCE = 3

let lastId = 0

/** The operations over one list of toasts, newest first. */
export function toastApi(updateList: UpdateList): ToastApi {
  const showAs =
    (kind: ToastKind): ShowToast =>
    (message, options) => {
      lastId += 1
      const entry = { ...options, id: lastId, kind, message, raisedAt: Date.now() }
      updateList(toasts => [entry, ...toasts].slice(0, MOST_AT_ONCE))
      // Here, because each window draws all toasts.
      announce(options?.action ? `${message}\n${options.action.label}` : message)
      return entry.id
    }
  return {
    success: showAs('success'),
    error: showAs('error'),
    warning: showAs('warning'),
    info: showAs('info'),
    dismiss: id => updateList(toasts => toasts.filter(toast => toast.id !== id)),
  }
}

let mountedApi: ToastApi | undefined

/** Lets `toast` reach a provider for as long as it is mounted. Returns the way to end it. */
export function connectToasts(api: ToastApi): () => void {
  mountedApi = api
  return () => {
    mountedApi = undefined
  }
}

/** Whether there is a provider that shows them: the app may still be on its way. */
export const areToastsShown = () => mountedApi !== undefined

/** For code outside the screens, at any time; with no provider to show them, toasts are dropped. */
export const toast: ToastApi = {
  success: (...args) => mountedApi?.success(...args),
  error: (...args) => mountedApi?.error(...args),
  warning: (...args) => mountedApi?.warning(...args),
  info: (...args) => mountedApi?.info(...args),
  dismiss: id => mountedApi?.dismiss(id),
}
