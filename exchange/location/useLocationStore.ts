import { type DevicePosition, type GeoVerdict, resolveGeoLocation } from '@quorvex/api'
import { location } from '@quorvex/platform/location'
import { waitUpTo } from '@quorvex/platform/pause'
import { create } from 'zustand'
import { explainFailure, type LocationProblem } from './failures'
import { withTimeout } from './withTimeout'

/** The result of the latest location check: whether real money may be traded where the device is. */
export type LocationState = {
  status: 'unknown' | 'checking' | 'allowed' | 'blocked' | 'unavailable'
  legal: boolean
  /** The check failed because the app has no permission to read the location. */
  needsPermission: boolean
  /** The current step of a running check. */
  progress?: 'permission' | 'position' | 'verdict'
  stateName?: string
  stateCode?: string
  /** The sentence that explains the outcome. */
  reason?: string
  /** Why the last check failed. */
  problem?: LocationProblem
  /** The device's position at the last check that allowed trading. */
  coords?: DevicePosition
  verdict?: GeoVerdict
  /** When the check requested the device's position, in milliseconds since the epoch. */
  checkedAt?: number
}

type LocationStore = LocationState & {
  /** How many checks in a row failed with a temporary problem. `useQuietLocationCheck` retries after these. */
  temporaryFailures: number
  /**
   * Asks for permission, reads the position and has the service check it. Never rejects. A result that
   * allowed trading is reused for a while, unless `force` is set. With `keepsStatus`, the old status stays
   * visible during the check.
   */
  resolve: (options?: { force?: boolean; keepsStatus?: boolean }) => Promise<LocationState>
  /** Runs the check only if it needs no permission prompt. */
  resolveIfGranted: () => Promise<LocationState>
  reset: () => void
}

const REUSE_MS = 900_000
const STEP_TIMEOUT_MS = 10_000
/** The longest wait for the permission prompt: some browsers don't report that the player dismissed it. */
const PROMPT_TIMEOUT_MS = 30_000

/** Temporary problems: a retry may succeed without the player doing anything. */
const TEMPORARY_PROBLEMS = new Set<LocationProblem>(['service_error', 'timeout'])

const BLOCKED = 'Real-money trading isn’t available where you are.'
const TURNED_OFF = {
  problem: 'permission_blocked',
  reason: 'Location access is turned off for Quorvex.',
} as const

/** The location check, shared by the whole app. */
export const useLocationStore = create<LocationStore>((set, get) => {
  let running: Promise<LocationState> | undefined

  const update = (change: Partial<LocationStore>): LocationState => {
    set(change)
    return get()
  }

  const fail = (problem: LocationProblem, reason: string | undefined) =>
    update({
      status: 'unavailable',
      legal: false,
      needsPermission: problem === 'permission_denied' || problem === 'permission_blocked',
      progress: undefined,
      problem,
      reason,
      temporaryFailures: TEMPORARY_PROBLEMS.has(problem) ? get().temporaryFailures + 1 : 0,
    })

  const check = async (): Promise<LocationState> => {
    set({ progress: 'permission' })
    const promptAnswer = location.askPermission()
    const permission = await waitUpTo(PROMPT_TIMEOUT_MS, promptAnswer)
    // If the player answers the prompt after the timeout, check again with that answer.
    if (!permission) void promptAnswer.then(get().resolveIfGranted, () => undefined)
    if (permission === 'denied') return fail(TURNED_OFF.problem, TURNED_OFF.reason)
    if (permission !== 'granted') {
      return fail(
        'permission_denied',
        'We need your location to confirm real-money trading is available where you are.',
      )
    }

    set({ progress: 'position' })
    const checkedAt = Date.now()
    const coords = await withTimeout(location.position(), STEP_TIMEOUT_MS, 'Location timed out')

    set({ progress: 'verdict' })
    const verdict = await withTimeout(
      resolveGeoLocation(coords.latitude, coords.longitude),
      STEP_TIMEOUT_MS,
      'Location check timed out',
    )
    // `resolveGeoLocation` returns this when the service sent no verdict.
    if (verdict.decision === 'unresolved') return fail('service_error', verdict.reason)

    const legal = verdict.allowed === true
    return update({
      status: legal ? 'allowed' : 'blocked',
      legal,
      needsPermission: false,
      progress: undefined,
      stateName: verdict.state_name,
      stateCode: verdict.state_code,
      reason: verdict.reason || (legal ? undefined : BLOCKED),
      verdict,
      checkedAt,
      temporaryFailures: 0,
      ...(legal && { coords }),
    })
  }

  return {
    status: 'unknown',
    legal: false,
    needsPermission: false,
    temporaryFailures: 0,

    resolve: async ({ force = false, keepsStatus = false } = {}) => {
      const { status, checkedAt = 0 } = get()
      const canReuse = !force && status === 'allowed' && Date.now() - checkedAt < REUSE_MS
      if (!running && canReuse) return get()

      if (!keepsStatus) set({ status: 'checking' })
      running ??= check()
        .catch(failure => {
          const { problem, reason } = explainFailure(failure)
          return fail(problem, reason)
        })
        .finally(() => {
          running = undefined
        })
      return running
    },

    resolveIfGranted: async () => {
      const permission = await location.permission().catch(() => undefined)
      if (permission === 'granted')
        return get().resolve({ keepsStatus: get().status === 'unavailable' })
      if (permission === 'denied') return fail(TURNED_OFF.problem, TURNED_OFF.reason)
      return get()
    },

    reset: () => set({ status: 'unknown', legal: false, needsPermission: false }),
  }
})
