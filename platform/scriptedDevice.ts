import { SCRIPTED_DEVICE } from '@quorvex/settings'

/**
 * Returns the mock data of a device capability that browsers lack, such as contacts. Tests and demonstrations
 * put it into `localStorage['scripted-device']`, a JSON object with an entry per capability. Builds without
 * the `SCRIPTED_DEVICE` setting ignore it.
 */
export function readDeviceScript<Script>(capability: string): Script | undefined {
  if (!SCRIPTED_DEVICE || typeof localStorage === 'undefined') return undefined
  const scripts = JSON.parse(localStorage.getItem('scripted-device') ?? '{}')
  return scripts[capability]
}
