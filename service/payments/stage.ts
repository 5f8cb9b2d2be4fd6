import type { World } from '@quorvex/service/world'
import { type Verdict, walletOf } from './state'
import { settle } from './transfers'

export type Stage = {
  instant_limit?: number
  /** What the provider says to the next transfer. */
  next?: Verdict
  /** Whatever is on its way arrives now. */
  clear?: boolean
  /** Begins a day or a week of limits anew. */
  reset?: 'day' | 'week'
}

/** Sets up what else would take days, or a provider in another mood. */
export function stageWallet(
  world: World,
  player_id: string,
  { instant_limit, next, clear, reset }: Stage,
) {
  const wallet = walletOf(world, player_id)
  wallet.instantLimit = instant_limit ?? wallet.instantLimit
  wallet.nextVerdict = next ?? wallet.nextVerdict
  if (clear) for (const made of wallet.transfers) settle(world, made)
  if (reset) wallet.dayBegan = world.clock.now()
  if (reset === 'week') wallet.weekBegan = world.clock.now()
}
