import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { usePressCover } from '@quorvex/ui'
import { createContext, type ReactNode, type RefObject, useContext, useRef, useState } from 'react'
import { ScrollView, type ScrollViewProps, View } from 'react-native'

type PlayScroll = {
  /** Scrolls the view to the middle of the page. `ifHidden` does so only if a part of it isn't visible. */
  centerOn: (view: View | null, ifHidden?: boolean) => void
  /** Stops a scroll that `centerOn` started: the page must not move while a finger is down. */
  stopScroll: () => void
  /**
   * Calls the listener when the page has scrolled far from where it was when the latest listener was added.
   * So all listeners are notified together. Returns a function that unsubscribes.
   */
  onScrolledAway: (listener: () => void) => () => void
  page?: RefObject<ScrollView | null>
  frame?: RefObject<View | null>
  /** Records the scroll offset. Returns whether `centerOn` has caused the scroll. */
  trackOffset?: (offset: number) => boolean
}

const PlayScrollContext = createContext<PlayScroll>({
  centerOn: () => undefined,
  stopScroll: () => undefined,
  onScrolledAway: () => () => undefined,
})

/** Shorter scrolls don't count: a finger that presses a button can slip this far. */
const SCROLLED_AWAY_PX = 100

/** The longest that an animated scroll takes, including the second that a slow phone may need to start it. */
const MAX_SCROLL_MS = 1_500

export function usePlayScroll() {
  return useContext(PlayScrollContext)
}

/** Lets components deep inside a contest's page scroll that page. Scrolling re-renders none of them. */
export function PlayScrollProvider({ children }: { children: ReactNode }) {
  const page = useRef<ScrollView>(null)
  const frame = useRef<View>(null)
  const offset = useRef(0)
  const subscribedAt = useRef(0)
  const listeners = useRef(new Set<() => void>())
  /** When `centerOn` was last called. */
  const startedAt = useRef(Number.NEGATIVE_INFINITY)
  const isScrolling = () => performance.now() - startedAt.current < MAX_SCROLL_MS
  // One stable object, so that components reading the context don't re-render with the page.
  const [scroll] = useState<PlayScroll>(() => ({
    page,
    frame,
    trackOffset: y => {
      offset.current = y
      if (Math.abs(y - subscribedAt.current) > SCROLLED_AWAY_PX) {
        for (const listener of listeners.current) listener()
      }
      return isScrolling()
    },
    onScrolledAway: listener => {
      subscribedAt.current = offset.current
      listeners.current.add(listener)
      return () => void listeners.current.delete(listener)
    },
    stopScroll: () => {
      if (isScrolling()) page.current?.scrollTo({ y: offset.current, animated: false })
      startedAt.current = Number.NEGATIVE_INFINITY
    },
    centerOn: (view, ifHidden = false) => {
      const now = performance.now()
      startedAt.current = now
      frame.current?.measureInWindow((_x, frameTop, _width, frameHeight) => {
        if (!frameHeight) return
        view?.measureInWindow((_left, top, _viewWidth, height) => {
          const isVisible = top >= frameTop && top + height <= frameTop + frameHeight
          const isStopped = startedAt.current !== now
          if (isStopped || (ifHidden && isVisible)) return
          const distance = distanceTo({ top, height }, { top: frameTop, height: frameHeight })
          page.current?.scrollTo({ y: Math.max(0, offset.current + distance), animated: true })
        })
      })
    },
  }))
  return <PlayScrollContext value={scroll}>{children}</PlayScrollContext>
}

type Extent = { top: number; height: number }

/**
 * Returns how far to scroll to centre the view in the frame. A view taller than
 * the frame is aligned with its top.
 */
function distanceTo(view: Extent, frame: Extent): number {
  const distance = view.top - frame.top
  return view.height > frame.height ? distance : distance + (view.height - frame.height) / 2
}

/** Ends above the on-screen keyboard, so that the keyboard doesn't cover the fields for answers and stakes. */
export function PlayScrollView({ onScroll, children, ...props }: ScrollViewProps) {
  const { page, frame, trackOffset } = usePlayScroll()
  const { cover, pressCover } = usePressCover()
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <View ref={frame} collapsable={false} style={{ flex: 1 }}>
        <ScrollView
          ref={page}
          scrollEventThrottle={16}
          onScroll={event => {
            if (trackOffset?.(event.nativeEvent.contentOffset.y)) cover()
            onScroll?.(event)
          }}
          {...props}
        >
          {children}
          {pressCover}
        </ScrollView>
      </View>
    </AboveKeyboard>
  )
}
