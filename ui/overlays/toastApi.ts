export type ToastKind = 'success' | 'error' | 'warning' | 'info'

type ToastOptions = {
  action?: { label: string; onPress: () => void }
  /** Without it, the toast stays as long as its kind does. */
  durationMs?: number
  /** What it is about: `dismiss` takes the name as well as an id, once the toast is out of date. */
  subject?: string
  /** News that nobody has asked for: it waits for a place, and gives its own to what can’t wait. */
  canWait?: boolean
}

export type ToastEntry = ToastOptions & { id: number; kind: ToastKind; message: string }

type ShowToast = (message: string, options?: ToastOptions) => void
export type ToastApi = Record<ToastKind, ShowToast> & {
  dismiss: (idOrSubject: number | string) => void
}

type UpdateList = (update: (toasts: ToastEntry[]) => ToastEntry[]) => void

export const MOST_AT_ONCE = 3

let lastId = 0

/** The operations over one list of toasts, newest first; behind those that are shown, the waiting ones. */
export function toastApi(updateList: UpdateList): ToastApi {
  const showAs =
    (kind: ToastKind): ShowToast =>
    (message, options) => {
      lastId += 1
      const entry = { ...options, id: lastId, kind, message }
      updateList(toasts => withToast(toasts, entry))
    }
  return {
    success: showAs('success'),
    error: showAs('error'),
    warning: showAs('warning'),
    info: showAs('info'),
    dismiss: idOrSubject =>
      updateList(toasts =>
        toasts.filter(({ id, subject }) => id !== idOrSubject && subject !== idOrSubject),
      ),
  }
}

function withToast(toasts: ToastEntry[], entry: ToastEntry): ToastEntry[] {
  if (entry.canWait && toasts.length >= MOST_AT_ONCE) return [...toasts, entry]
  return [entry, ...toasts].filter(({ canWait }, place) => canWait || place < MOST_AT_ONCE)
}

let mountedApi: ToastApi | undefined
/** Gone with the first provider. */
let untilFirstProvider: (() => void)[] | undefined = []

/** Lets `toast` reach a provider for as long as it is mounted. Returns the way to end it. */
export function connectToasts(api: ToastApi): () => void {
  mountedApi = api
  const waiting = untilFirstProvider ?? []
  untilFirstProvider = undefined
  for (const tell of waiting) tell()
  return () => {
    mountedApi = undefined
  }
}

/** For what is found out while the app is still on its way: runs as soon as it can show toasts. */
export function onceToastsShow(tell: () => void) {
  if (untilFirstProvider) untilFirstProvider.push(tell)
  else tell()
}

/** For code outside the screens, at any time; with no provider to show them, toasts are dropped. */
export const toast: ToastApi = {
  success: (...args) => mountedApi?.success(...args),
  error: (...args) => mountedApi?.error(...args),
  warning: (...args) => mountedApi?.warning(...args),
  info: (...args) => mountedApi?.info(...args),
  dismiss: idOrSubject => mountedApi?.dismiss(idOrSubject),
}
