/*
 * Passes on a function that imports the list of lasting writes only when it is called.
 */
import { useWritesLeftBehind } from '@quorvex/frame/writes'

export function useLastingWrites() {
  useWritesLeftBehind(async () => (await import('./lastingWrites')).LASTING_WRITES)
}
