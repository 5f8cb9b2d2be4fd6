import { spacing, useBreakpoint } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

export const TAB_ITEM_HEIGHT = 44

const TOP_BORDER = 1

/** Renders its children in only one layout of the app: "desktop" from a width of 1024, "tabs" below that. */
export function ShellSlot({ shell, children }: { shell: 'desktop' | 'tabs'; children: ReactNode }) {
  const { isDesktop } = useBreakpoint()
  return isDesktop === (shell === 'desktop') ? children : null
}

/** Returns the full height of the tab bar, for bars that float just above it. It is the same at every width. */
export function useTabBarHeight(): number {
  const { bottom } = useSafeAreaInsets()
  return TAB_ITEM_HEIGHT + spacing.sm + Math.max(bottom, spacing.sm) + TOP_BORDER
}
