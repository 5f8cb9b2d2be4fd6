import { AboveKeyboard } from '@quorvex/platform/AboveKeyboard'
import { isSliding, slideOn } from '@quorvex/platform/standing'
import { createContext, type ReactNode, type RefObject, useContext, useRef, useState } from 'react'
import { ScrollView, type ScrollViewProps, View } from 'react-native'

type PlayScroll = {
  /** Brings one view of the page to its middle; `ifHidden` leaves one alone that is all in sight. */
  centerOn: (view: View | null, ifHidden?: boolean) => void
  /** Tells all who listen at once, when the page has moved on from where it is now. Answers how to stop listening. */
  whenMovedOn: (listener: () => void) => () => void
  page?: RefObject<ScrollView | null>
  frame?: RefObject<View | null>
  keepOffset?: (offset: number) => void
}

const PlayScrollContext = createContext<PlayScroll>({
  centerOn: () => undefined,
  whenMovedOn: () => () => undefined,
})

/** Farther than a finger slips that was meant to press. */
const MOVED_ON_PX = 100

export function usePlayScroll() {
  return useContext(PlayScrollContext)
}

/** Lets what stands deep inside a contest's page scroll that page. Scrolling redraws nothing. */
export function PlayScrollProvider({ children }: { children: ReactNode }) {
  const page = useRef<ScrollView>(null)
  const frame = useRef<View>(null)
  const offset = useRef(0)
  const restedAt = useRef(0)
  const listeners = useRef(new Set<() => void>())
  // Made once: whoever reads the context is not redrawn with the page.
  const [scroll] = useState<PlayScroll>(() => ({
    page,
    frame,
    keepOffset: y => {
      if (y !== offset.current && isSliding()) slideOn(true)
      offset.current = y
      if (Math.abs(y - restedAt.current) <= MOVED_ON_PX) return
      for (const listener of listeners.current) listener()
    },
    whenMovedOn: listener => {
      restedAt.current = offset.current
      listeners.current.add(listener)
      return () => void listeners.current.delete(listener)
    },
    centerOn: (view, ifHidden = false) => {
      frame.current?.measureInWindow((_x, frameTop, _width, frameHeight) => {
        if (!frameHeight) return
        view?.measureInWindow((_left, top, _viewWidth, height) => {
          const isInSight = top >= frameTop && top + height <= frameTop + frameHeight
          if (ifHidden && isInSight) return
          const distance = distanceTo({ top, height }, { top: frameTop, height: frameHeight })
          page.current?.scrollTo({ y: Math.max(0, offset.current + distance), animated: true })
          slideOn(false)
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
export function PlayScrollView({ onScroll, ...props }: ScrollViewProps) {
  const { page, frame, keepOffset } = usePlayScroll()
  return (
    <AboveKeyboard offset={0} style={{ flex: 1 }}>
      <View ref={frame} collapsable={false} style={{ flex: 1 }}>
        <ScrollView
          ref={page}
          scrollEventThrottle={16}
          onScroll={event => {
            keepOffset?.(event.nativeEvent.contentOffset.y)
            onScroll?.(event)
          }}
          {...props}
        />
      </View>
    </AboveKeyboard>
  )
}
