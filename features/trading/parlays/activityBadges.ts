/*
 * Turns the activity of a parlay into icons, tones and short texts. Events are looked up by kind,
 * legs are judged by whether they have settled and how, and the summary condenses all legs into
 * one sentence.
 */
import type { ParlayActivity, ParlayActivityEvent, ParlayActivityLeg } from '@quorvex/api'
import type { IconName, Tone } from '@quorvex/ui'

/**
 * `Extract` keeps only names that `Tone` really has. If the UI library dropped one of them, the
 * looks below would stop compiling.
 */
type LookTone = Extract<Tone, 'neutral' | 'positive' | 'negative'>

type EventLook = { icon: IconName; tone: LookTone }

const EVENTS: Record<string, EventLook> = {
  created: { icon: 'plus', tone: 'neutral' },
  taken: { icon: 'users', tone: 'neutral' },
  leg_settled: { icon: 'check', tone: 'neutral' },
  settled: { icon: 'circle-check', tone: 'positive' },
  voided: { icon: 'refresh', tone: 'neutral' },
  cancelled: { icon: 'x', tone: 'negative' },
}

export function parlayEventLook({ kind }: ParlayActivityEvent): EventLook {
  // A kind without an entry still gets a neutral look, so a new kind of event doesn't break the
  // list.
  return EVENTS[kind] ?? { icon: 'info', tone: 'neutral' }
}

export function legLook({ settled, result_ind }: ParlayActivityLeg): {
  label: string
  tone: LookTone
} {
  // Comes first, because a result counts only once the leg has settled. After that, everything
  // except "win" and "draw" is labelled as lost.
  if (!settled) return { label: 'Live', tone: 'neutral' }
  if (result_ind === 'win') return { label: 'Won', tone: 'positive' }
  return result_ind === 'draw'
    ? { label: 'Push', tone: 'neutral' }
    : { label: 'Lost', tone: 'negative' }
}

/** Summarises the state of a parlay. A single lost leg loses it. */
export function legsSummary(
  legs: ParlayActivityLeg[],
  { leg_count = legs.length }: ParlayActivity['parlay'],
): string {
  // Checked before counting, because one lost leg decides the parlay even while others are live.
  if (legs.some(leg => leg.settled && leg.result_ind === 'lose')) {
    return 'This parlay has already lost a leg.'
  }
  // With three legs listed, one of them unsettled, and no `leg_count`, this gives "1 of 3 legs
  // still live".
  const live = legs.filter(({ settled }) => !settled).length
  return live > 0 ? `${live} of ${leg_count} legs still live` : 'Every leg has settled'
}
