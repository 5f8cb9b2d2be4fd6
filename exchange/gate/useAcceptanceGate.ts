import type { MarketType } from '@quorvex/api'
import { useActiveBalance } from '@quorvex/frame/player'
import type { MoneyGateDecision } from './decideMoneyGate'
import { useMoneyGate } from './useMoneyGate'

/**
 * Whether the player may take a challenge now. It is paid from the balance that the player has picked,
 * or not at all: promo bucks take none, and coins only those of practice.
 */
export function useAcceptanceGate(amount: number, marketType?: MarketType): MoneyGateDecision {
  const isPractice = marketType === 'FREE'
  const payable = isPractice ? 'zelto' : 'cash'
  const gate = useMoneyGate(amount, { paidFrom: payable })
  const { kind } = useActiveBalance()
  if (kind === payable || gate.kind === 'signed_out' || gate.kind === 'balance_unknown') return gate
  return {
    kind: 'wrong_unit',
    canSpend: false,
    title: isPractice ? 'Switch to Zelto Coins to accept' : 'Switch to cash to accept',
    detail: `This challenge is taken with ${isPractice ? 'Zelto Coins' : 'cash'}, and you’re set to ${PICKED[kind]}.`,
    actionLabel: 'Change balance',
    action: 'change_balance',
  }
}

const PICKED = { cash: 'cash', promo: 'promo bucks', zelto: 'Zelto Coins' }
