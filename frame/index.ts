/** What every screen may use of the frame. Its rooms (session, queries, player …) have own doors. */

export { AppearanceToggle } from './AppearanceToggle'
export { afterInteractions, useAfterInteractions } from './afterInteractions'
export { Chart } from './Chart'
export { ConfirmProvider, useConfirm } from './ConfirmProvider'
export type { ChartPlan, ChartPoint } from './chartDrawing'
export { goBack } from './goBack'
export { LeadTo } from './LeadTo'
export { handoffToSheet, navigateFromOverlay } from './overlayNavigation'
export { PageMeta } from './PageMeta'
export { SearchField } from './SearchField'
export { ShellSlot, TAB_ITEM_HEIGHT, useTabBarHeight } from './shellSlot'
export { useReveal } from './useReveal'
