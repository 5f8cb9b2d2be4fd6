import type { CurrentPlayer, GuidanceItemState, PlayerIntent } from '@quorvex/api'
import type { Evidence } from './evidence'
import type { GuidanceItem } from './items'

const MAX_IMPRESSIONS = 3
const DISMISSALS_BEFORE_COOLDOWN = 2
const COOLDOWN_MS = 7 * 24 * 3_600_000
const MAX_NEW_PRIMERS_PER_SESSION = 2
export const GRADUATE_AFTER_DAYS = 30

const DAY_MS = 24 * 3_600_000

/** Returns 0 if the date of the sign-up is unknown. */
export function daysSinceSignUp(player: CurrentPlayer | undefined, now = Date.now()): number {
  return (now - Date.parse(player?.create_datetime ?? '')) / DAY_MS || 0
}

/** The first reason for not showing a tip, or "eligible". */
type EligibilityVerdict =
  | 'signed-out'
  | 'graduated'
  | 'sunset'
  | 'retired'
  | 'dismissed'
  | 'impression-cap'
  | 'requires'
  | 'audience'
  | 'cooldown'
  | 'session-cap'
  | 'eligible'

type Circumstances = {
  item: GuidanceItem
  authenticated: boolean
  evidence: Evidence
  graduated: boolean
  /** How often each tip was shown, and when it was dismissed. Includes tips that only other versions have. */
  items: Record<string, GuidanceItemState>
  intent?: PlayerIntent
  accountCreatedAt?: string
  now?: number
  shownThisSession?: ReadonlySet<string>
  newPrimersThisSession?: number
}

/** Whether a tip may show to the player now. */
export function eligibility({
  item,
  authenticated,
  evidence,
  graduated,
  items,
  intent,
  accountCreatedAt,
  now = Date.now(),
  shownThisSession,
  newPrimersThisSession = 0,
}: Circumstances): EligibilityVerdict {
  const history = items[item.id]
  const { requires = [], retiredBy = [], audience } = item

  if (!authenticated) return 'signed-out'
  if (graduated) return 'graduated'
  if (isAfter(accountCreatedAt, item.sunset)) return 'sunset'
  if (retiredBy.some(key => evidence[key])) return 'retired'
  if (history?.dismissedAt) return 'dismissed'
  if ((history?.seen ?? 0) >= MAX_IMPRESSIONS) return 'impression-cap'
  if (!requires.every(key => evidence[key])) return 'requires'
  if (audience && intent && !audience.includes(intent)) return 'audience'
  if (isCoolingDown(items, now)) return 'cooldown'
  const isShown = shownThisSession?.has(item.id) ?? false
  return isShown || newPrimersThisSession < MAX_NEW_PRIMERS_PER_SESSION ? 'eligible' : 'session-cap'
}

function isAfter(time: string | undefined, limit: string | undefined): boolean {
  // An invalid or missing date is NaN, and comparing with NaN gives false.
  return Date.parse(time ?? '') > Date.parse(limit ?? '')
}

/** After the second and every later dismissal, no tips are shown for a week. */
function isCoolingDown(items: Record<string, GuidanceItemState>, now: number): boolean {
  const dismissals = Object.values(items).flatMap(({ dismissedAt }) => dismissedAt || [])
  if (dismissals.length < DISMISSALS_BEFORE_COOLDOWN) return false
  const latest = dismissals.sort().at(-1) ?? ''
  return now - Date.parse(latest) < COOLDOWN_MS
}
