import { useState } from 'react'
import { useKept } from '../useKept'
import { type ContestFields, EMPTY_EXTRAS, emptyShared } from './form/fields'
import type { StepId } from './form/steps'

export type SubmitTask = { label: string; state: 'pending' | 'running' | 'done' | 'failed' }

/** What an earlier attempt at opening left behind. */
type Attempt = {
  engagement_key: string
  /** The request that it was made from. */
  madeFrom: string
  code: string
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
  /** What opening it takes, as far as that has come: it goes on without the wizard. */
  tasks: SubmitTask[]
  error?: string
  opened?: { engagement_key: string; at: number }
}

export type HalfMadeContest = ReturnType<typeof useHalfMade>

/** It outlasts the wizard, which more ways lead out of than can ask first. */
export function useHalfMade() {
  const [nothing] = useState(newContest)
  const [kept, change] = useKept('half-made contest', nothing)
  // One that has opened since leads to its page. One from before is done with.
  const isOver = ({ opened }: HalfMade) => opened !== undefined && opened.at < nothing.begunAt
  const current = (now: HalfMade) => (isOver(now) ? nothing : now)
  const contest = current(kept)
  const { begunAt } = contest
  return {
    ...contest,
    isOpening: isOpening(contest),
    patch: (changes: (now: HalfMade) => Partial<HalfMade>) =>
      change(now => {
        const latest = current(now)
        return latest.begunAt === begunAt ? { ...latest, ...changes(latest) } : now
      }),
    forget: () => change(now => (current(now).begunAt === begunAt ? newContest() : now)),
  }
}

export function isOpening({ tasks }: HalfMade): boolean {
  return tasks.some(({ state }) => state === 'running')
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
    tasks: [],
  }
}
