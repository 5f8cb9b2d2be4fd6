import type { BalanceKind } from '@quorvex/frame/player'

declare const approved: unique symbol

/**
 * Proof that the money gate allowed a payment, with the balance that pays. Only `decideMoneyGate` creates it,
 * and every write that costs money requires it. So no payment skips the gate, or uses another balance than
 * the gate checked.
 */
export type PaymentApproval = { paidFrom: BalanceKind; readonly [approved]: true }
