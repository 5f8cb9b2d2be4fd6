import { type ReactNode, useEffect, useRef, useState } from 'react'
import { ScrollView, type StyleProp, View, type ViewStyle } from 'react-native'
import { useTheme } from './ThemeProvider'
import { spacing } from './tokens'
import { useSidewaysWheel } from './useSidewaysWheel'

const FADE_WIDTH = 24
const FADE_STRIPS = 6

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
  const scroller = useRef<ScrollView>(null)
  const offset = useRef(0)
  const [widths, setWidths] = useState({ visible: 0, content: 0 })
  const [ends, setEnds] = useState({ atStart: true, atEnd: true })
  useSidewaysWheel(scroller)

  const measure = (change: Partial<typeof widths>) => {
    const next = { ...widths, ...change }
    setWidths(next)
    noteEnds(next)
  }
  const noteEnds = ({ visible, content }: typeof widths) => {
    const atStart = offset.current <= 1
    const atEnd = offset.current + visible >= content - 1
    if (atStart !== ends.atStart || atEnd !== ends.atEnd) setEnds({ atStart, atEnd })
  }

  const middle = revealAt && Math.round(revealAt.x + revealAt.width / 2)
  useEffect(() => {
    if (middle === undefined || widths.visible === 0) return
    scroller.current?.scrollTo({ x: Math.max(0, middle - widths.visible / 2), animated: false })
  }, [middle, widths])

  return (
    <View
      testID={testID}
      style={style}
      onLayout={event => measure({ visible: event.nativeEvent.layout.width })}
    >
      <ScrollView
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        scrollEventThrottle={16}
        onScroll={event => {
          offset.current = event.nativeEvent.contentOffset.x
          noteEnds(widths)
        }}
        onContentSizeChange={content => measure({ content })}
        contentContainerStyle={[
          // Room for the last child to scroll clear of the fade.
          { gap: spacing.sm, paddingRight: ends.atEnd ? 0 : FADE_WIDTH },
          contentStyle,
        ]}
      >
        {children}
      </ScrollView>
      {!ends.atStart && <Fade side="left" />}
      {!ends.atEnd && <Fade side="right" />}
    </View>
  )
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
