import type { World } from '@quorvex/service/world'
import { type Verdict, walletOf } from './state'
import { settle } from './transfers'

export type WalletChanges = {
  instant_limit?: number
  /** The provider's answer to the next transfer. */
  next?: Verdict
  /** Settles all pending transfers now. */
  clear?: boolean
  /** Resets what counts towards the limits of the day, or of the day and the week. */
  reset?: 'day' | 'week'
}

/** For tests: changes what would otherwise take days, or depend on the provider. */
export function changeWallet(
  world: World,
  player_id: string,
  { instant_limit, next, clear, reset }: WalletChanges,
) {
  const wallet = walletOf(world, player_id)
  wallet.instantLimit = instant_limit ?? wallet.instantLimit
  wallet.nextVerdict = next ?? wallet.nextVerdict
  if (clear) for (const transfer of wallet.transfers) settle(world, transfer)
  if (reset) wallet.dayLimitsFrom = world.clock.now()
  if (reset === 'week') wallet.weekLimitsFrom = world.clock.now()
}
