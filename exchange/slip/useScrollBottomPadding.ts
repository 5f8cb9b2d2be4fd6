import { useTabBarHeight } from '@quorvex/frame'
import { spacing, useBreakpoint } from '@quorvex/ui'
import { useDeferredValue } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { create } from 'zustand'
import { useSlip } from './useSlip'

export const SLIP_BAR_HEIGHT = 52

/**
 * The height of the bar about new challenges, which floats above the tabs like the slip's bar. 0 while it is
 * hidden.
 */
export const useChallengeBar = create<{ height: number }>(() => ({ height: 0 }))

/**
 * Returns the height of the empty space between a floating bar and the bottom of the page. On narrow
 * screens it is 0, because the tab bar is there, which isn't part of the page. Wide screens have no tab
 * bar, but bars float at the same height.
 */
function useSpaceBelowBars(): number {
  const { isDesktop } = useBreakpoint()
  const tabBarHeight = useTabBarHeight()
  return isDesktop ? tabBarHeight : 0
}

/** Returns how much of the page's bottom the slip's bar covers. */
export function useSlipBarSpace(): number {
  const { isDesktopFull } = useBreakpoint()
  // Deferred, so that a tap on a price opens the order ticket first. This height changes the layout of the
  // whole list.
  const hasSelection = useDeferredValue(useSlip(({ selections }) => selections.length > 0))
  const spaceBelow = useSpaceBelowBars()
  return hasSelection && !isDesktopFull ? SLIP_BAR_HEIGHT + spacing.lg + spaceBelow : 0
}

/** The height of the current page's footer. The bar about new challenges floats above it. */
export const usePageFooter = create<{ height: number }>(() => ({ height: 0 }))

/** Returns the bottom padding of a scrolling page, so that no floating bar covers its end. */
export function useScrollBottomPadding(extra = 0): number {
  const { bottom } = useSafeAreaInsets()
  const bar = useDeferredValue(useChallengeBar(({ height }) => height))
  const slipBar = useSlipBarSpace()
  const spaceBelow = useSpaceBelowBars()
  const bars = slipBar + bar + (bar > 0 && slipBar === 0 ? spaceBelow : 0)
  return bottom + bars + spacing.xl + extra
}
