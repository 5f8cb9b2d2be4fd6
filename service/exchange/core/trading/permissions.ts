import { locationVerdict, type Player, realMoneyProblem } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { MarketType } from '../../state'

/**
 * Checks whether the player may trade with this kind of money, and throws if not. Routes pass it to
 * the functions that place orders.
 */
export type PermissionCheck = (market_type: MarketType) => void

export type Position = { latitude: number; longitude: number }

/** Refuses a trade with real money from a location where that isn't allowed. */
export function checkLocation(position: Position | undefined) {
  if (!position) {
    throw new Refusal(422, 'We need to know where you are before you trade with real money.')
  }
  const { allowed, reason } = locationVerdict(position.latitude, position.longitude)
  if (!allowed) throw new Refusal(422, reason ?? 'Real money can’t be traded from there.')
}

/**
 * Refuses a player who may not spend cash: only verified adults may. Promotional funds are open to
 * everybody, so callers skip the check for them.
 */
export function checkSpender(world: World, player: Player) {
  const problem = realMoneyProblem(world, player)
  if (problem) throw new Refusal(422, problem)
}
