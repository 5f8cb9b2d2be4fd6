import type { World } from '@quorvex/service/world'

export const INTENTS = ['trade', 'contest', 'social'] as const
type Intent = (typeof INTENTS)[number]

type TipState = { seen: number; version?: number; dismissedAt?: string }

/** Which tips a player has seen, and what the player has done already. */
export type Guidance = {
  items: Record<string, TipState>
  /** Each fact with the first time it was true. */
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

/** Of a player who needs no tour and no tips. */
export function experienced(now: string): Guidance {
  return { items: {}, evidence: { 'tour.seen': now }, graduatedAt: now }
}

/** Writes arrive twice and out of order: counts never fall, dismissals and first times stay. */
export function mergeGuidance(guidance: Guidance, patch: GuidancePatch) {
  for (const [id, tip] of Object.entries(patch.items)) {
    const known = guidance.items[id]
    guidance.items[id] = {
      seen: Math.max(known?.seen ?? 0, tip.seen ?? 0),
      version: tip.version ?? known?.version,
      dismissedAt: tip.dismissedAt ?? known?.dismissedAt,
    }
  }
  for (const [fact, time] of Object.entries(patch.evidence)) {
    const known = guidance.evidence[fact]
    if (!known || time < known) guidance.evidence[fact] = time
  }
  if (patch.intent) guidance.intent = patch.intent
}

/** Tips begin anew; what the player has done stays true. */
export function resetGuidance({ evidence, intent }: Guidance): Guidance {
  return { items: {}, evidence, intent }
}

/** Remembers what the player has done, or met with, that the app can't tell by itself. */
export function recordFact(world: World, { guidance }: { guidance: Guidance }, fact: string) {
  guidance.evidence[fact] ??= world.clock.iso()
}
