import { announce } from '@quorvex/platform/announce'

export type ToastKind = 'success' | 'error' | 'warning' | 'info'

type ToastOptions = {
  action?: { label: string; onPress: () => void }
  /** The default depends on the kind of toast. */
  durationMs?: number
}

export type ToastEntry = ToastOptions & {
  id: number
  kind: ToastKind
  message: string
  raisedAt: number
}

/** Returns the toast's id for `dismiss`, or undefined if no provider is mounted. */
type ShowToast = (message: string, options?: ToastOptions) => number | undefined
export type ToastApi = Record<ToastKind, ShowToast> & {
  dismiss: (id: number) => void
}

type UpdateList = (update: (toasts: ToastEntry[]) => ToastEntry[]) => void

const MAX_TOASTS = 3

let lastId = 0

/** Returns the functions that change a list of toasts, which has the newest first. */
export function createToastApi(updateList: UpdateList): ToastApi {
  const showAs =
    (kind: ToastKind): ShowToast =>
    (message, options) => {
      lastId += 1
      const entry = { ...options, id: lastId, kind, message, raisedAt: Date.now() }
      updateList(toasts => [entry, ...toasts].slice(0, MAX_TOASTS))
      // Announced here and not where toasts are rendered, because each window renders all of them.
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

/** Connects `toast` to a mounted provider. Returns the function that disconnects it. */
export function connectToasts(api: ToastApi): () => void {
  mountedApi = api
  return () => {
    mountedApi = undefined
  }
}

/** Whether a provider is mounted. While the app is still loading, there is none. */
export const areToastsShown = () => mountedApi !== undefined

/** Shows toasts from code outside of React. They are dropped if no provider is mounted. */
export const toast: ToastApi = {
  success: (...args) => mountedApi?.success(...args),
  error: (...args) => mountedApi?.error(...args),
  warning: (...args) => mountedApi?.warning(...args),
  info: (...args) => mountedApi?.info(...args),
  dismiss: id => mountedApi?.dismiss(id),
}
