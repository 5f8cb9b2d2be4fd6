import { useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { Skeleton } from '../states/Skeleton'
import { typography } from '../theme/tokens'
import { AWAITED_NAME } from './NameText'
import { Text, type TextProps } from './Text'
import { widestWord } from './wordWidth'

type TitleProps = Omit<TextProps, 'children' | 'variant'> & { children: string }

/** Smaller, the name of a page would look like the text below it. */
const SMALLEST = 0.6

/** The heading of a page. Its letters get smaller before one of its words would break in two. */
export function Title({ children, style, ...textProps }: TitleProps) {
  const { fontScale } = useWindowDimensions()
  const [room, setRoom] = useState(Number.POSITIVE_INFINITY)
  const { fontSize, lineHeight } = typography.h1
  const fitting = room / (widestWord(children) * fontSize * fontScale)
  const scale = Math.max(SMALLEST, Math.min(1, fitting))
  if (children === AWAITED_NAME) return <Skeleton.Text variant="h1" />
  return (
    <Text
      {...textProps}
      variant="h1"
      role="heading"
      aria-level={1}
      onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
      style={[
        // Not as wide as its letters: they follow its width.
        { alignSelf: 'stretch' },
        scale < 1 && { fontSize: fontSize * scale, lineHeight: lineHeight * scale },
        style,
      ]}
    >
      {children}
    </Text>
  )
}
