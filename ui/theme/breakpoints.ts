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

/** So low is only a phone on its side, beneath a browser's bars or above a keyboard. */
const FLAT_BELOW = 340

/** Whether what is typed or paid has no room of its own beside the keys and buttons for it. */
export function useIsFlat(): boolean {
  return useWindowDimensions().height < FLAT_BELOW
}

/** Touch everywhere: whatever a mouse could do more easily must also work by touch. */
export function usePointer(): 'coarse' | 'fine' {
  return 'coarse'
}
