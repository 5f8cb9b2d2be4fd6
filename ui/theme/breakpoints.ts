import { useWindowDimensions } from 'react-native'
import { BREAKPOINTS, layout } from './tokens'

type Breakpoint = 'phone' | keyof typeof BREAKPOINTS

export type BreakpointInfo = {
  breakpoint: Breakpoint
  width: number
  isMobile: boolean
  isTablet: boolean
  isDesktop: boolean
  isDesktopFull: boolean
  /** Overlays open as centred dialogs instead of bottom sheets. */
  prefersDialog: boolean
  gutter: number
  /** The window has not been measured yet. */
  hydrating: boolean
}

const LARGEST_FIRST = ['wide', 'desktopFull', 'desktop', 'tablet', 'phoneLg'] as const

function classifyWidth(width: number): BreakpointInfo {
  const breakpoint = LARGEST_FIRST.find(name => width >= BREAKPOINTS[name]) ?? 'phone'
  const isTablet = breakpoint === 'tablet'
  const isDesktop = width >= BREAKPOINTS.desktop
  return {
    breakpoint,
    width,
    isMobile: !isTablet && !isDesktop,
    isTablet,
    isDesktop,
    isDesktopFull: width >= BREAKPOINTS.desktopFull,
    prefersDialog: isTablet || isDesktop,
    gutter: isDesktop
      ? layout.gutter.desktop
      : isTablet
        ? layout.gutter.tablet
        : layout.gutter.mobile,
    hydrating: width === 0,
  }
}

export function useBreakpoint(): BreakpointInfo {
  return classifyWidth(useWindowDimensions().width)
}

/** Only phones in landscape have lower windows, if a browser's bars or a keyboard also take space. */
const VERY_LOW_HEIGHT = 340

/** Whether the window is so low that the keypad or buttons may hide the value that the player types or pays. */
export function useIsVeryLowWindow(): boolean {
  return useWindowDimensions().height < VERY_LOW_HEIGHT
}

/** Always "coarse", because the app only has a touch layout. */
export function usePointer(): 'coarse' | 'fine' {
  return 'coarse'
}
