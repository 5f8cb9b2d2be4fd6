import { type DevicePosition, type GeoVerdict, resolveGeoLocation } from '@quorvex/api'
import { location } from '@quorvex/platform/location'
import { within } from '@quorvex/platform/pause'
import { create } from 'zustand'
import { explainFailure, type LocationProblem } from './failures'
import { inTime } from './inTime'

/** Whether real money may be traded where the device is, as far as is known. */
export type LocationState = {
  status: 'unknown' | 'checking' | 'allowed' | 'blocked' | 'unavailable'
  legal: boolean
  /** The check stopped for want of the permission. */
  needsPermission: boolean
  /** What a running check is at. */
  progress?: 'permission' | 'fix' | 'verdict'
  stateName?: string
  stateCode?: string
  /** The sentence that explains the outcome. */
  reason?: string
  /** Why the last check came to nothing. */
  problem?: LocationProblem
  /** Where the last check that allowed trading found the device. */
  coords?: DevicePosition
  verdict?: GeoVerdict
  /** When the device was looked for, in milliseconds since the epoch: the verdict may have come later. */
  checkedAt?: number
}

type LocationStore = LocationState & {
  /** How many checks in a row came to nothing for want of an answer. */
  unanswered: number
  /**
   * Asks, looks and checks; never fails. A recent allowance is reused unless `force` is set. While it is quiet, what was
   * known before goes on showing.
   */
  resolve: (options?: { force?: boolean; isQuiet?: boolean }) => Promise<LocationState>
  /** Checks only if that needs no question to the player. */
  resolveIfGranted: () => Promise<LocationState>
  reset: () => void
}

const REUSE_MS = 900_000
const LONGEST_STEP_MS = 10_000
/** Some browsers never tell that the player has passed their question over. */
const LONGEST_QUESTION_MS = 30_000

/** Asked again, they may pass by themselves. */
const SILENCES = new Set<LocationProblem>(['service_error', 'timeout'])

const BLOCKED = 'Real-money trading isn’t available where you are.'
const TURNED_OFF = {
  problem: 'permission_blocked',
  reason: 'Location access is turned off for Quorvex.',
} as const

/** The one location check of the app. */
export const useLocationStore = create<LocationStore>((set, get) => {
  let running: Promise<LocationState> | undefined

  const enter = (change: Partial<LocationStore>): LocationState => {
    set(change)
    return get()
  }

  const endUnavailable = (problem: LocationProblem, reason: string | undefined) =>
    enter({
      status: 'unavailable',
      legal: false,
      needsPermission: problem === 'permission_denied' || problem === 'permission_blocked',
      progress: undefined,
      problem,
      reason,
      unanswered: SILENCES.has(problem) ? get().unanswered + 1 : 0,
    })

  const check = async (): Promise<LocationState> => {
    set({ progress: 'permission' })
    const question = location.askPermission()
    const permission = await within(LONGEST_QUESTION_MS, question)
    // Whoever answers later has answered all the same.
    if (!permission) void question.then(get().resolveIfGranted, () => undefined)
    if (permission === 'denied') return endUnavailable(TURNED_OFF.problem, TURNED_OFF.reason)
    if (permission !== 'granted') {
      return endUnavailable(
        'permission_denied',
        'We need your location to confirm real-money trading is available where you are.',
      )
    }

    set({ progress: 'fix' })
    const checkedAt = Date.now()
    const coords = await inTime(location.position(), LONGEST_STEP_MS, 'Location timed out')

    set({ progress: 'verdict' })
    const verdict = await inTime(
      resolveGeoLocation(coords.latitude, coords.longitude),
      LONGEST_STEP_MS,
      'Location check timed out',
    )
    // The service client's own answer when the service gave none: nothing is known then.
    if (verdict.decision === 'unresolved') return endUnavailable('service_error', verdict.reason)

    const legal = verdict.allowed === true
    return enter({
      status: legal ? 'allowed' : 'blocked',
      legal,
      needsPermission: false,
      progress: undefined,
      stateName: verdict.state_name,
      stateCode: verdict.state_code,
      reason: verdict.reason || (legal ? undefined : BLOCKED),
      verdict,
      checkedAt,
      unanswered: 0,
      ...(legal && { coords }),
    })
  }

  return {
    status: 'unknown',
    legal: false,
    needsPermission: false,
    unanswered: 0,

    resolve: async ({ force = false, isQuiet = false } = {}) => {
      const { status, checkedAt = 0 } = get()
      const isReused = !force && status === 'allowed' && Date.now() - checkedAt < REUSE_MS
      if (!running && isReused) return get()

      if (!isQuiet) set({ status: 'checking' })
      running ??= check()
        .catch(failure => {
          const { problem, reason } = explainFailure(failure)
          return endUnavailable(problem, reason)
        })
        .finally(() => {
          running = undefined
        })
      return running
    },

    resolveIfGranted: async () => {
      const permission = await location.permission().catch(() => undefined)
      if (permission === 'granted')
        return get().resolve({ isQuiet: get().status === 'unavailable' })
      if (permission === 'denied') return endUnavailable(TURNED_OFF.problem, TURNED_OFF.reason)
      return get()
    },

    reset: () => set({ status: 'unknown', legal: false, needsPermission: false }),
  }
})
