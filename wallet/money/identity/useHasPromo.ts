import { useWallet } from '@quorvex/wallet/core'
import { readNumber } from '../rules/amounts'

/** Whether the player has promo bucks to play with until the identity is known. Coins everybody has. */
export function useHasPromo(): boolean {
  return readNumber(useWallet().balance?.promo_balance) > 0
}
