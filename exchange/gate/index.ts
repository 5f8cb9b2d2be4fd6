/** What stands between a player and a spend. */

export { GatePanel } from './GatePanel'
export { MoneyGate } from './MoneyGate'
export { SlipSignupCta } from './SlipSignupCta'
export { useAcceptanceGate } from './useAcceptanceGate'
export { useMoneyGate } from './useMoneyGate'
