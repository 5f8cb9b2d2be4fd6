/** The money gate: checks sign-in, identity, balance and location before the player can pay. */

export type { MoneyGateDecision } from './decideMoneyGate'
export { GatePanel, gateTone } from './GatePanel'
export { MoneyGate } from './MoneyGate'
export { PayButton } from './PayButton'
export type { PaymentApproval } from './paymentApproval'
export { SlipSignupCta } from './SlipSignupCta'
export { useMoneyGate } from './useMoneyGate'
