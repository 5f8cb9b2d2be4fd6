import { useState } from 'react'
import { useKept } from '../useKept'
import { type ContestFields, EMPTY_EXTRAS, emptyShared } from './form/fields'
import type { StepId } from './form/steps'

/** What an earlier attempt at opening left behind. */
type Attempt = {
  engagement_key: string
  /** The request that it was made from. */
  madeFrom: string
  /** It was told to open, and the answer was lost. */
  mayBeOpen?: boolean
}

/** A contest before it is open: what its organiser has entered, and how far they are. */
type HalfMade = {
  /** Tells it from the next one, which may be begun before this one has opened. */
  begunAt: number
  fields: ContestFields
  /** The count of picks no longer follows the selections. */
  picksTyped: boolean
  current: StepId
  furthest: StepId
  tried: StepId[]
  attempt?: Attempt
}

export type HalfMadeContest = ReturnType<typeof useHalfMade>

/** It outlasts the wizard, which more ways lead out of than can ask first. */
export function useHalfMade() {
  const [nothing] = useState(newContest)
  const [contest, change] = useKept('half-made contest', nothing)
  const { begunAt } = contest
  return {
    ...contest,
    patch: (changes: (now: HalfMade) => Partial<HalfMade>) =>
      change(now => (now.begunAt === begunAt ? { ...now, ...changes(now) } : now)),
    forget: () => change(now => (now.begunAt === begunAt ? newContest() : now)),
  }
}

function newContest(): HalfMade {
  const now = Date.now()
  return {
    begunAt: now,
    fields: { shared: emptyShared(now), extras: EMPTY_EXTRAS },
    picksTyped: false,
    current: 'format',
    furthest: 'format',
    tried: [],
  }
}
