/** Browsers don't let a page open their settings. */
export const openAppSettings: (() => Promise<void>) | undefined = undefined
export const openLocationSettings: (() => Promise<void>) | undefined = undefined
