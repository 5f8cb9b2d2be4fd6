/** The first generation of the wallet's screens. No page of the app opens them. */

export { AddCardForm } from './adding/AddCardForm'
export { LinkAccountForm } from './adding/LinkAccountForm'
export { DepositForm } from './deposit/DepositForm'
export { QuickDeposit } from './deposit/QuickDeposit'
export { PinAuth } from './pin/PinAuth'
export { PinEntry } from './pin/PinEntry'
export { PinSetup } from './pin/PinSetup'
export { WalletWalkthrough } from './setup/WalletWalkthrough'
