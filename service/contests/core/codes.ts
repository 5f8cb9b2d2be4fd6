import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from './engagement'
import { contestsIn } from './state'

const CODE = /^[A-Za-z0-9-]{3,30}$/

/** Returns why a player can't use a code for a new contest, or undefined if it is free. */
export function codeProblem(world: World, code: string, player_id?: string): string | undefined {
  if (!CODE.test(code)) return 'A code must be 3 to 30 letters, digits or "-".'
  const holder = findByCode(world, code)
  return holder && !isOwnDraft(holder, player_id) ? 'That code is taken. Try another.' : undefined
}

/**
 * Gives a contest its code. If an unopened draft of the same organiser has
 * the code, the draft gets a new one.
 */
export function claimCode(world: World, engagement: Engagement, code: string) {
  const problem = codeProblem(world, code, engagement.organiser)
  if (problem) throw new Refusal(409, problem)
  const holder = findByCode(world, code)
  if (holder) holder.code = newCode(world)
  engagement.code = code
}

/** Returns an unused code. It is random, so that players can't guess the codes of other contests from it. */
export function newCode(world: World): string {
  for (;;) {
    const code = String(1_000_000 + Math.floor(Math.random() * 9_000_000))
    if (!findByCode(world, code)) return code
  }
}

export function engagementWithCode(world: World, code: string): Engagement {
  const holder = findByCode(world, code)
  if (!holder || holder.status === 'draft') {
    throw new Refusal(404, 'No engagement has that code.')
  }
  return holder
}

/** Finds the contest with a code, ignoring upper and lower case. */
function findByCode(world: World, code: string): Engagement | undefined {
  const wanted = code.trim().toUpperCase()
  return [...contestsIn(world).byKey.values()].find(
    engagement => engagement.code?.toUpperCase() === wanted,
  )
}

function isOwnDraft({ status, organiser }: Engagement, player_id: string | undefined) {
  return status === 'draft' && organiser === player_id
}
