/*
 * Holds the wording and the options for each way a location check can fail. A problem selects its
 * entry through locationHelp, and settingsOpenerFor uses the same entry to decide whether a
 * settings function is offered at all. The permission steps are chosen once, when the module
 * loads, depending on whether the platform can open the app's settings.
 */
import { openAppSettings, openLocationSettings } from '@quorvex/platform/appSettings'
import type { LocationProblem } from './failures'

/** Tells the player how to fix a failed location check. */
type LocationHelp = {
  title: string
  summary: string
  /**
   * Empty when there is nothing to do beforehand, as after a refused prompt, where trying again is
   * enough.
   */
  steps: string[]
  /** Whether the player can fix the problem in the device's settings. */
  canOpenSettings: boolean
  retryLabel: string
  /** Whether another attempt can still open the system's permission prompt. */
  canPrompt: boolean
}

/** In browsers `openAppSettings` is undefined: players change a page's permissions beside its address. */
const PERMISSION_STEPS = openAppSettings
  ? ['Open Settings.', 'Turn on Location for Quorvex — “While Using the App” is enough.']
  : ['Press the icon beside this page’s address.', 'Allow Location for this page.']

/**
 * The Record type makes the compiler demand an entry for each LocationProblem, so a new problem
 * can't be added without its help text.
 */
const HELP: Record<LocationProblem, LocationHelp> = {
  permission_denied: {
    title: 'Share your location',
    summary: 'We check your location before every real-money order — it is only used for that.',
    steps: [],
    canOpenSettings: false,
    retryLabel: 'Try again',
    canPrompt: true,
  },
  permission_blocked: {
    title: 'Location access is off',
    summary: 'Quorvex does not currently have permission to use your location.',
    steps: [...PERMISSION_STEPS, 'Come back and check again below.'],
    canOpenSettings: true,
    retryLabel: 'I’ve turned it on — check again',
    canPrompt: false,
  },
  switched_off: {
    title: 'Turn on your phone’s location',
    summary: 'Your phone tells no app where it is.',
    steps: ['Open Settings.', 'Turn on Location.', 'Come back and check again below.'],
    canOpenSettings: true,
    retryLabel: 'I’ve turned it on — check again',
    canPrompt: true,
  },
  position_unavailable: {
    title: 'Couldn’t get a location fix',
    summary: 'Permission is granted, but your device could not work out where it is.',
    steps: [
      'Move somewhere with a clearer signal — near a window, or outdoors.',
      'Check that Wi-Fi or mobile data is on, which helps place you faster.',
      'Check again below.',
    ],
    canOpenSettings: true,
    retryLabel: 'Try again',
    canPrompt: true,
  },
  timeout: {
    title: 'That took too long',
    summary: 'We stopped waiting for your location rather than leaving you hanging.',
    steps: ['Check your connection, then check again below.'],
    canOpenSettings: false,
    retryLabel: 'Try again',
    canPrompt: true,
  },
  service_error: {
    title: 'Couldn’t confirm your location',
    summary: 'We got your location but could not reach the service that checks it.',
    steps: ['This is on our side. Check again in a moment.'],
    canOpenSettings: false,
    retryLabel: 'Try again',
    canPrompt: true,
  },
}

/**
 * Used while no problem is known, so it introduces the check instead of explaining a failure.
 */
const DEFAULT_HELP: LocationHelp = {
  title: 'Confirm your location',
  summary: 'Real-money trading is only available in some states, so we check before you order.',
  steps: [],
  canOpenSettings: false,
  retryLabel: 'Use my location',
  canPrompt: true,
}

export function locationHelp(problem: LocationProblem | undefined): LocationHelp {
  return problem ? HELP[problem] : DEFAULT_HELP
}

/** Returns the function that opens the device settings in which the player can fix the problem, if any. */
export function settingsOpenerFor(problem: LocationProblem | undefined) {
  // Without a problem the default help applies, which offers no settings, so the result is
  // undefined. The same goes for 'timeout'.
  if (!locationHelp(problem).canOpenSettings) return undefined
  // A phone-wide switch is found in other settings than the app's own permission.
  // 'permission_blocked' and 'position_unavailable' lead to openAppSettings, which is undefined in
  // browsers, so callers must handle undefined even where canOpenSettings is true.
  return problem === 'switched_off' ? openLocationSettings : openAppSettings
}
