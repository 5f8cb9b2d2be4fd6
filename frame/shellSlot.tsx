import { spacing, useBreakpoint } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

export const TAB_ITEM_HEIGHT = 44

const TOP_BORDER = 1

/** Draws its children in one form of the shell only: "desktop" from 1024 wide, "tabs" below. */
export function ShellSlot({ shell, children }: { shell: 'desktop' | 'tabs'; children: ReactNode }) {
  const { isDesktop } = useBreakpoint()
  return isDesktop === (shell === 'desktop') ? children : null
}

/** The full height of the phone's tab bar, for bars that float just above it: the same at every width. */
export function useTabBarHeight(): number {
  const { bottom } = useSafeAreaInsets()
  return TAB_ITEM_HEIGHT + spacing.sm + Math.max(bottom, spacing.sm) + TOP_BORDER
}
