import { locationVerdict, type Player, realMoneyProblem } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { MarketType } from '../../state'

/** Refuses what may not be done with this kind of money, whatever the exchange thinks of it. */
export type Check = (market_type: MarketType) => void

export type Position = { latitude: number; longitude: number }

/** Real money may be traded only from where that is lawful. */
export function checkLocation(position: Position | undefined) {
  if (!position) {
    throw new Refusal(422, 'We need to know where you are before you trade with real money.')
  }
  const { allowed, reason } = locationVerdict(position.latitude, position.longitude)
  if (!allowed) throw new Refusal(422, reason ?? 'Real money can’t be traded from there.')
}

/** Cash may be spent only by verified adults. Promotional funds need nothing. */
export function checkSpender(world: World, player: Player) {
  const problem = realMoneyProblem(world, player)
  if (problem) throw new Refusal(422, problem)
}
