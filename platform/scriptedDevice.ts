import { SCRIPTED_DEVICE } from '@quorvex/settings'

/**
 * What a device would do that a browser can't: `localStorage['scripted-device']` holds a JSON
 * object with an entry per capability, set by a test or by whoever shows the app. Builds without the
 * setting never look there.
 */
export function scripted<Script>(capability: string): Script | undefined {
  if (!SCRIPTED_DEVICE || typeof localStorage === 'undefined') return undefined
  const scripts = JSON.parse(localStorage.getItem('scripted-device') ?? '{}')
  return scripts[capability]
}
