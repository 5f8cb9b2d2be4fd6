/** What every screen may use of the frame. Its rooms (queries, session, player …) have own doors. */

export { AppearanceToggle } from './AppearanceToggle'
export { afterInteractions, useAfterInteractions } from './afterInteractions'
export { AddFundsPrompt } from './balance/AddFundsPrompt'
export { BalancePill } from './balance/BalancePill'
export { BalanceSheet } from './balance/BalanceSheet'
export { type ConfirmOptions, ConfirmProvider, useConfirm } from './ConfirmProvider'
export { goBack } from './goBack'
export { LeadTo } from './LeadTo'
export { handoffToSheet, navigateFromOverlay } from './overlayNavigation'
export { ShellSlot, TAB_ITEM_HEIGHT, useTabBarHeight } from './shellSlot'
