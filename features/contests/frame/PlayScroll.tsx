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
  /** Brings one view of the page to its middle; `ifHidden` leaves one alone that is all in sight. */
  centerOn: (view: View | null, ifHidden?: boolean) => void
  /** Stops what `centerOn` has begun: the page mustn't move on under a finger that has come down. */
  stay: () => void
  /** Tells all who listen at once, when the page has moved on from where it is now. Answers how to stop listening. */
  whenMovedOn: (listener: () => void) => () => void
  page?: RefObject<ScrollView | null>
  frame?: RefObject<View | null>
  /** Answers whether the page is moving on by itself. */
  keepOffset?: (offset: number) => boolean
}

const PlayScrollContext = createContext<PlayScroll>({
  centerOn: () => undefined,
  stay: () => undefined,
  whenMovedOn: () => () => undefined,
})

/** Farther than a finger slips that was meant to press. */
const MOVED_ON_PX = 100

/** A slow phone takes a second to begin. */
const LONGEST_SCROLL_MS = 1_500
const NOT_SENT = { at: Number.NEGATIVE_INFINITY, from: 0 }

export function usePlayScroll() {
  return useContext(PlayScrollContext)
}

/** Lets what stands deep inside a contest's page scroll that page. Scrolling redraws nothing. */
export function PlayScrollProvider({ children }: { children: ReactNode }) {
  const page = useRef<ScrollView>(null)
  const frame = useRef<View>(null)
  const offset = useRef(0)
  const restedAt = useRef(0)
  const sent = useRef(NOT_SENT)
  const listeners = useRef(new Set<() => void>())
  // Made once: whoever reads the context is not redrawn with the page.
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

/** How far to scroll until the view stands in the frame's middle, or its top at the frame's top. */
function distanceTo(view: Extent, frame: Extent): number {
  const distance = view.top - frame.top
  return view.height > frame.height ? distance : distance + (view.height - frame.height) / 2
}

/** Ends above the on-screen keyboard: answers and stakes are typed here. */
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
          {/* Android would leave out a view that draws nothing. */}
          {isCovered && <View collapsable={false} style={StyleSheet.absoluteFill} />}
        </ScrollView>
      </View>
    </AboveKeyboard>
  )
}

/** Nobody sees what has come to a place and presses it any sooner. */
const SEEN_MS = 300

/** While the page moves on by itself, and for a moment after, presses are aimed at what stood there before. */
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
