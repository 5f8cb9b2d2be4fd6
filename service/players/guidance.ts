import type { World } from '@quorvex/service/world'

export const INTENTS = ['trade', 'contest', 'social'] as const
type Intent = (typeof INTENTS)[number]

type TipState = { seen: number; version?: number; dismissedAt?: string }

/** Which tips a player has seen, and what the player has already done in the app. */
export type Guidance = {
  items: Record<string, TipState>
  /** When each fact about the player first became true, such as "h2h.sent". */
  evidence: Record<string, string>
  intent?: Intent
  graduatedAt?: string
}

export type GuidancePatch = {
  items: Record<string, Partial<TipState>>
  evidence: Record<string, string>
  intent?: Intent
}

export function newGuidance(): Guidance {
  return { items: {}, evidence: {} }
}

/** Returns the guidance of a player who needs no tour and no tips. */
export function experiencedGuidance(now: string): Guidance {
  return { items: {}, evidence: { 'tour.seen': now }, graduatedAt: now }
}

/**
 * Merges an update. Updates can arrive twice and out of order, so counts never decrease, dismissals stay,
 * and each fact keeps its earliest time.
 */
export function mergeGuidance(guidance: Guidance, patch: GuidancePatch) {
  for (const [id, tip] of Object.entries(patch.items)) {
    const current = guidance.items[id]
    guidance.items[id] = {
      seen: Math.max(current?.seen ?? 0, tip.seen ?? 0),
      version: tip.version ?? current?.version,
      dismissedAt: tip.dismissedAt ?? current?.dismissedAt,
    }
  }
  for (const [fact, time] of Object.entries(patch.evidence)) {
    const current = guidance.evidence[fact]
    if (!current || time < current) guidance.evidence[fact] = time
  }
  if (patch.intent) guidance.intent = patch.intent
}

/** Starts the tips again. What the player has done isn't forgotten. */
export function resetGuidance({ evidence, intent }: Guidance): Guidance {
  return { items: {}, evidence, intent }
}

/** Records something that the player has done or experienced, if the app can't notice it by itself. */
export function recordFact(world: World, { guidance }: { guidance: Guidance }, fact: string) {
  guidance.evidence[fact] ??= world.clock.iso()
}
