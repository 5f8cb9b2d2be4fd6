import type { GuidancePatch, GuidanceState } from '@quorvex/api'

/**
 * Applies a change, which may arrive twice or late: counts never decrease, dismissals are permanent, and of
 * two times for the same evidence the earlier one is kept.
 */
export function mergeGuidance(state: GuidanceState, patch: GuidancePatch): GuidanceState {
  const items = { ...state.items }
  for (const [id, change] of Object.entries(patch.items ?? {})) {
    const before = items[id]
    items[id] = {
      ...before,
      ...change,
      seen: Math.max(before?.seen ?? 0, change.seen ?? 0),
      dismissedAt: change.dismissedAt ?? before?.dismissedAt,
    }
  }
  const evidence = { ...state.evidence }
  for (const [key, time] of Object.entries(patch.evidence ?? {})) {
    const before = evidence[key]
    if (!before || time < before) evidence[key] = time
  }
  return { ...state, items, evidence, intent: patch.intent ?? state.intent }
}
