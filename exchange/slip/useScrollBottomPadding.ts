import { useTabBarHeight } from '@quorvex/frame'
import { spacing, useBreakpoint } from '@quorvex/ui'
import { useDeferredValue } from 'react'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { create } from 'zustand'
import { useSlip } from './useSlip'

export const SLIP_BAR_HEIGHT = 52

/** How high another bar is that floats where the slip's does, for as long as it shows. */
export const useBarAboveTabs = create<{ height: number }>(() => ({ height: 0 }))

/** Bars float as high where no tabs are below them: there that room is the page's own. */
function useRoomBelowBars(): number {
  const { isDesktop } = useBreakpoint()
  const tabBarHeight = useTabBarHeight()
  return isDesktop ? tabBarHeight : 0
}

/** The room of the slip's bar, for which a page's footer makes way. */
export function useSlipBarRoom(): number {
  const { isDesktopFull } = useBreakpoint()
  // A tap on a price opens the ticket first: the whole list is laid out anew for this room.
  const hasSelection = useDeferredValue(useSlip(({ selections }) => selections.length > 0))
  const below = useRoomBelowBars()
  return hasSelection && !isDesktopFull ? SLIP_BAR_HEIGHT + spacing.lg + below : 0
}

/** How high the footer is of the page in front. Bars that come by themselves float above it. */
export const usePageFooter = create<{ height: number }>(() => ({ height: 0 }))

/** The room that a scrolling screen leaves at its end, clear of the bars that float there. */
export function useScrollBottomPadding(extra = 0): number {
  const { bottom } = useSafeAreaInsets()
  const bar = useDeferredValue(useBarAboveTabs(({ height }) => height))
  const slipBar = useSlipBarRoom()
  const below = useRoomBelowBars()
  const bars = slipBar + bar + (bar > 0 && slipBar === 0 ? below : 0)
  return bottom + bars + spacing.xl + extra
}
