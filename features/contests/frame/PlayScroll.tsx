import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import {
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useRef,
  useState,
} from 'react'
import { ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native'

type PlayScroll = {
  /** Scrolls a view to the middle of the screen. With `ifHidden`, only if the view isn't fully visible. */
  centerOn: (view: View | null, ifHidden?: boolean) => void
  /** Stops a scroll that `centerOn` has started, because the player has touched the page. */
  stay: () => void
  /**
   * Calls the listener once the page has scrolled well away from its current offset. Returns a function that
   * unsubscribes. The distance restarts when a listener is added, so that all are notified together.
   */
  whenMovedOn: (listener: () => void) => () => void
  page?: RefObject<ScrollView | null>
  frame?: RefObject<View | null>
  /** Records the scroll offset. Returns whether a scroll started by `centerOn` has moved the page noticeably. */
  keepOffset?: (offset: number) => boolean
}

const PlayScrollContext = createContext<PlayScroll>({
  centerOn: () => undefined,
  stay: () => undefined,
  whenMovedOn: () => () => undefined,
})

/** Shorter scrolls don't count: a finger that presses a button can slip this far. */
const MOVED_ON_PX = 100

/** The longest that an animated scroll takes, including the second that a slow phone may need to start it. */
const LONGEST_SCROLL_MS = 1_500
const NOT_SENT = { at: Number.NEGATIVE_INFINITY, from: 0 }

export function usePlayScroll() {
  return useContext(PlayScrollContext)
}

/** Lets components deep inside a contest's page scroll that page. Scrolling doesn't re-render anything. */
export function PlayScrollProvider({ children }: { children: ReactNode }) {
  const page = useRef<ScrollView>(null)
  const frame = useRef<View>(null)
  const offset = useRef(0)
  const restedAt = useRef(0)
  const sent = useRef(NOT_SENT)
  const listeners = useRef(new Set<() => void>())
  // Created only once, so that components reading the context don't re-render when the page does.
  const [scroll] = useState<PlayScroll>(() => ({
    page,
    frame,
    keepOffset: y => {
      offset.current = y
      const hasMovedOn = (from: number) => Math.abs(y - from) > MOVED_ON_PX
      if (hasMovedOn(restedAt.current)) for (const listener of listeners.current) listener()
      const { at, from } = sent.current
      return performance.now() - at < LONGEST_SCROLL_MS && hasMovedOn(from)
    },
    whenMovedOn: listener => {
      restedAt.current = offset.current
      listeners.current.add(listener)
      return () => void listeners.current.delete(listener)
    },
    stay: () => {
      const isMoving = performance.now() - sent.current.at < LONGEST_SCROLL_MS
      sent.current = NOT_SENT
      if (isMoving) page.current?.scrollTo({ y: offset.current, animated: false })
    },
    centerOn: (view, ifHidden = false) => {
      const scroll = { at: performance.now(), from: offset.current }
      sent.current = scroll
      frame.current?.measureInWindow((_x, frameTop, _width, frameHeight) => {
        if (!frameHeight) return
        view?.measureInWindow((_left, top, _viewWidth, height) => {
          const isInSight = top >= frameTop && top + height <= frameTop + frameHeight
          if ((ifHidden && isInSight) || sent.current !== scroll) return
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
  const { page, frame, keepOffset } = usePlayScroll()
  const { isCovered, cover } = usePressCover()
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <View ref={frame} collapsable={false} style={{ flex: 1 }}>
        <ScrollView
          ref={page}
          scrollEventThrottle={16}
          onScroll={event => {
            if (keepOffset?.(event.nativeEvent.contentOffset.y)) cover()
            onScroll?.(event)
          }}
          {...props}
        >
          {children}
          {/* Without `collapsable={false}`, Android removes a view that draws nothing. */}
          {isCovered && <View collapsable={false} style={StyleSheet.absoluteFill} />}
        </ScrollView>
      </View>
    </AboveKeyboard>
  )
}

/** Players need longer than this to see what has moved under their finger and to press it on purpose. */
const SEEN_MS = 300

/**
 * Blocks presses while the page scrolls by itself and for a moment after, because players aim them at what
 * was there before.
 */
function usePressCover() {
  const [isCovered, setIsCovered] = useState(false)
  const ending = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(ending.current), [])
  const cover = () => {
    setIsCovered(true)
    clearTimeout(ending.current)
    ending.current = setTimeout(() => setIsCovered(false), SEEN_MS)
  }
  return { isCovered, cover }
}
