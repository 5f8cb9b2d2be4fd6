import { Refusal, type World } from '@quorvex/service/world'
import { DAY_MS, periodOf, spentOf } from './limits'
import type { Method, Wallet } from './state'

const MAX_DAYS = 365

/**
 * Sets a method's spending limit. A stricter limit applies at once. A looser one is refused until the first
 * period of the current limit has ended.
 */
export function setSpendingLimit(world: World, method: Method, maxCents: number, days: number) {
  checkDays(days)
  if (maxCents === 0) throw new Refusal(422, 'A spending limit is above $0.')
  const { limit } = method
  const isLooser = limit && (maxCents > limit.maxCents || days < limit.days)
  if (isLooser) refuseInFirstPeriod(world, method, 'raised')
  // Keep the current period, so that what was already spent in it counts towards the new limit.
  const began = periodOf(world, method)?.from ?? world.clock.now()
  method.limit = { account_limit_id: world.newId(), maxCents, days, beganAt: began }
}

export function removeSpendingLimit(world: World, { methods }: Wallet, account_limit_id: string) {
  const limited = methods.find(({ limit }) => limit?.account_limit_id === account_limit_id)
  if (!limited) throw new Refusal(404, 'That spending limit is gone.')
  refuseInFirstPeriod(world, limited, 'removed')
  limited.limit = null
}

/** Refuses to loosen a limit during its first period, because players set limits to protect themselves. */
function refuseInFirstPeriod(world: World, method: Method, change: string) {
  const period = periodOf(world, method)
  if (!period || period.from !== method.limit?.beganAt) return
  const end = timeText(period.until)
  throw new Refusal(409, `Your limit can’t be ${change} before ${end}, when its period ends.`)
}

export function pauseMethod(world: World, method: Method, days: number) {
  checkDays(days)
  const until = world.clock.now() + days * DAY_MS
  if (until < method.pausedUntil) {
    throw new Refusal(409, `That account is paused until ${timeText(method.pausedUntil)}.`)
  }
  Object.assign(method, { pausedDays: days, pausedUntil: until })
}

export function refuseIfPaused(world: World, { account_label, pausedUntil }: Method) {
  if (pausedUntil > world.clock.now()) {
    throw new Refusal(422, `You paused ${account_label} until ${timeText(pausedUntil)}.`)
  }
}

export function limitRecord(world: World, wallet: Wallet, method: Method) {
  const period = periodOf(world, method)
  const { limit, account_id } = method
  if (!limit || !period) return undefined
  return {
    account_limit_id: limit.account_limit_id,
    account_id,
    limit_amount: limit.maxCents / 100,
    limit_days: limit.days,
    status: 'active',
    current_amount: spentOf(world, wallet, method) / 100,
    create_datetime: world.clock.iso(limit.beganAt),
    reset_datetime: world.clock.iso(period.until),
    last_update_datetime: world.clock.iso(limit.beganAt),
  }
}

/** Returns undefined once the pause is over, because the method can be paused again then. */
export function pauseRecord(world: World, { account_id, pausedDays, pausedUntil }: Method) {
  if (pausedUntil <= world.clock.now()) return undefined
  const began = world.clock.iso(pausedUntil - pausedDays * DAY_MS)
  return {
    account_snooze_id: account_id,
    account_id,
    snooze_days: pausedDays,
    status: 'active',
    create_datetime: began,
    end_datetime: world.clock.iso(pausedUntil),
    last_update_datetime: began,
  }
}

function checkDays(days: number) {
  if (!Number.isInteger(days) || days < 1 || days > MAX_DAYS) {
    throw new Refusal(422, 'Choose a number of days.')
  }
}

/** Formats a time as "Jan 5, 3:30 PM EST". The date alone could be wrong in the player's time zone. */
function timeText(time: number): string {
  return new Date(time).toLocaleString('en-US', {
    month: 'short',
    day: 'numeric',
    hour: 'numeric',
    minute: '2-digit',
    timeZone: 'America/New_York',
    timeZoneName: 'short',
  })
}
