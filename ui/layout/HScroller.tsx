import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native'
import { useKeepClear } from '../overlays/keepClear'
import { useTheme } from '../theme/ThemeProvider'
import { spacing } from '../theme/tokens'
import { useSidewaysWheel } from './useSidewaysWheel'

const FADE_WIDTH = 24
const FADE_STRIPS = 6

/** For the browser's stylesheet: the strip would cut off a focus ring around its children. */
const STRIP = { dataSet: { strip: 'true' } }

type HScrollerProps = {
  children?: ReactNode
  /** A span of the content to bring to the middle. */
  revealAt?: { x: number; width: number }
  contentStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
  testID?: string
  /** For a pointer that hovers. The app lays itself out for touch, so these change nothing. */
  wrapOnDesktop?: boolean
  page?: number
}

/** A strip that scrolls sideways and fades at the ends where more is hidden. */
export function HScroller({ children, revealAt, contentStyle, style, testID }: HScrollerProps) {
  const place = useRef<View>(null)
  const scroller = useRef<ScrollView>(null)
  // Not state: both widths can arrive in one step, and scrolling alone must draw nothing anew.
  const strip = useRef({ offset: 0, visible: 0, content: 0 })
  const [ends, setEnds] = useState({ atStart: true, atEnd: true })
  // For the last child to scroll clear of the fade.
  const room = ends.atEnd ? 0 : FADE_WIDTH
  useSidewaysWheel(scroller)
  useKeepClear(place)

  const measure = (change: Partial<typeof strip.current>) => {
    const { offset, visible, content } = Object.assign(strip.current, change)
    if (visible === 0) return
    const atStart = offset <= 1
    const atEnd = visible >= content - 1 || offset + visible >= content + room - 1
    if (atStart !== ends.atStart || atEnd !== ends.atEnd) setEnds({ atStart, atEnd })
  }

  const middle = revealAt && Math.round(revealAt.x + revealAt.width / 2)
  // Before it is seen anywhere else.
  useLayoutEffect(() => reveal(scroller.current, middle, strip.current.visible), [middle])

  return (
    <View
      ref={place}
      testID={testID}
      style={style}
      onLayout={event => {
        const visible = event.nativeEvent.layout.width
        measure({ visible })
        reveal(scroller.current, middle, visible)
      }}
    >
      <ScrollView
        {...STRIP}
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={event => measure({ offset: event.nativeEvent.contentOffset.x })}
        onContentSizeChange={width => {
          const content = width - room
          // The room comes and goes as the player scrolls: that must not take them back.
          if (content === strip.current.content) return
          measure({ content })
          reveal(scroller.current, middle, strip.current.visible)
        }}
        contentContainerStyle={[{ gap: spacing.sm, paddingRight: room }, contentStyle]}
      >
        {children}
      </ScrollView>
      {!ends.atStart && <Fade side="left" />}
      {!ends.atEnd && <Fade side="right" />}
    </View>
  )
}

/** Brings a place in the content to the middle of the strip. */
function reveal(scroller: ScrollView | null, middle: number | undefined, visible: number) {
  if (middle === undefined || visible === 0) return
  scroller?.scrollTo({ x: Math.max(0, middle - visible / 2), animated: false })
}

/** Drawn as strips: a gradient would cost a library. */
function Fade({ side }: { side: 'left' | 'right' }) {
  const { colors } = useTheme().theme
  return (
    <View
      style={{
        position: 'absolute',
        top: 0,
        bottom: 0,
        [side]: 0,
        width: FADE_WIDTH,
        flexDirection: side === 'right' ? 'row' : 'row-reverse',
        pointerEvents: 'none',
      }}
    >
      {Array.from({ length: FADE_STRIPS }, (_, index) => (
        <View
          key={index}
          style={{
            flex: 1,
            backgroundColor: colors.background,
            opacity: ((index + 1) / FADE_STRIPS) ** 1.6,
          }}
        />
      ))}
    </View>
  )
}
