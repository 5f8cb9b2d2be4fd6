import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native'
import { useKeepUncovered } from '../overlays/uncoveredViews'
import { useTheme } from '../theme/ThemeProvider'
import { spacing } from '../theme/tokens'
import { useHorizontalWheel } from './useHorizontalWheel'

const FADE_WIDTH = 24
const FADE_STRIPS = 6

/**
 * Marks the strip for `BrowserStyles`, which draws focus rings inside it. The strip would cut off rings
 * around its children.
 */
const STRIP_PROPS = { dataSet: { strip: 'true' } }

type HScrollerProps = {
  children?: ReactNode
  /** The part of the content to scroll to the middle. */
  revealAt?: { x: number; width: number }
  contentStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
  testID?: string
  /**
   * `wrapOnDesktop` and `page` are meant for a layout for mouse users. The app only has a touch layout, so
   * they have no effect.
   */
  wrapOnDesktop?: boolean
  page?: number
}

/** A strip that scrolls sideways and fades at the ends where more is hidden. */
export function HScroller({ children, revealAt, contentStyle, style, testID }: HScrollerProps) {
  const container = useRef<View>(null)
  const scroller = useRef<ScrollView>(null)
  // A ref, because both widths can change before the next render, and scrolling alone must not re-render.
  const strip = useRef({ offset: 0, visible: 0, content: 0 })
  const [ends, setEnds] = useState({ atStart: true, atEnd: true })
  // Extra padding, so that the last child can be scrolled clear of the fade.
  const endPadding = ends.atEnd ? 0 : FADE_WIDTH
  useHorizontalWheel(scroller)
  useKeepUncovered(container)

  const measure = (change: Partial<typeof strip.current>) => {
    const { offset, visible, content } = Object.assign(strip.current, change)
    if (visible === 0) return
    const atStart = offset <= 1
    const atEnd = visible >= content - 1 || offset + visible >= content + endPadding - 1
    if (atStart !== ends.atStart || atEnd !== ends.atEnd) setEnds({ atStart, atEnd })
  }

  const middle = revealAt && Math.round(revealAt.x + revealAt.width / 2)
  // A layout effect, so that the strip is never visible at another position first.
  useLayoutEffect(() => reveal(scroller.current, middle, strip.current.visible), [middle])

  return (
    <View
      ref={container}
      testID={testID}
      style={style}
      onLayout={event => {
        const visible = event.nativeEvent.layout.width
        measure({ visible })
        reveal(scroller.current, middle, visible)
      }}
    >
      <ScrollView
        {...STRIP_PROPS}
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={event => measure({ offset: event.nativeEvent.contentOffset.x })}
        onContentSizeChange={width => {
          const content = width - endPadding
          // The extra padding changes while the player scrolls. That must not scroll them back.
          if (content === strip.current.content) return
          measure({ content })
          reveal(scroller.current, middle, strip.current.visible)
        }}
        contentContainerStyle={[{ gap: spacing.sm, paddingRight: endPadding }, contentStyle]}
      >
        {children}
      </ScrollView>
      {!ends.atStart && <Fade side="left" />}
      {!ends.atEnd && <Fade side="right" />}
    </View>
  )
}

/** Scrolls a position in the content to the middle of the strip. */
function reveal(scroller: ScrollView | null, middle: number | undefined, visible: number) {
  if (middle === undefined || visible === 0) return
  scroller?.scrollTo({ x: Math.max(0, middle - visible / 2), animated: false })
}

/** Built from views of increasing opacity, because a gradient would need another library. */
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
