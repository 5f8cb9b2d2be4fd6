import type { AccountLimit } from '@quorvex/api'
import { timeOf } from '@quorvex/ui'

const DAY_MS = 24 * 60 * 60_000

/**
 * Players are held to a limit until the period ends in which they set it: up to this moment it can only
 * be lowered.
 */
export function heldUntil({ create_datetime, limit_days }: AccountLimit): number {
  return timeOf(create_datetime) + limit_days * DAY_MS
}

/** Until when a new limit will hold. It takes the place of the one that runs, and counts from its start. */
export function willHoldUntil(
  days: number,
  running: AccountLimit | undefined,
  now: number,
): number {
  const began = running ? timeOf(running.reset_datetime) - running.limit_days * DAY_MS : now
  return (Number.isFinite(began) ? began : now) + days * DAY_MS
}
