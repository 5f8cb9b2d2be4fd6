import type { GuidancePatch, GuidanceState } from '@quorvex/api'

/**
 * Applies a change to the player's guidance state. Changes may arrive twice or late. So counts never
 * decrease, dismissals are permanent, and evidence keeps its earliest time.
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
