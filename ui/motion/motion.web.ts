/*
 * Reads the browser's media query directly: a change event makes React read `matches` again, so no
 * copy of the setting is kept.
 */
import { useSyncExternalStore } from 'react'
import type { Motion } from './motion'

export const supportsViewTransitions = false

/**
 * Shared objects, so the hook's result stays identical until the setting changes.
 */
const FULL_MOTION: Motion = { reduced: false, ms: duration => duration }
const REDUCED_MOTION: Motion = { reduced: true, ms: () => 0 }

const setting = matchMedia('(prefers-reduced-motion: reduce)')

function watchSetting(onChange: () => void) {
  setting.addEventListener('change', onChange)
  return () => setting.removeEventListener('change', onChange)
}

export function useMotion(): Motion {
  return useSyncExternalStore(watchSetting, () => setting.matches) ? REDUCED_MOTION : FULL_MOTION
}
