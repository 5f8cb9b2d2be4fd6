import type { ReactNode } from 'react'
import { useState } from 'react'
import { Text, type TextLayoutEvent, type TextProps, useWindowDimensions } from 'react-native'

/** Longer phrases break within: whole, they would leave half a line empty. */
const LONGEST_WHOLE = 32

/** A text whose lines break at the dots between its phrases, and never show a dot there. */
export function PhrasesText({ children, ...textProps }: TextProps) {
  const { width, fontScale } = useWindowDimensions()
  const text = Array.isArray(children) && children.every(isText) ? children.join('') : children
  if (typeof text !== 'string') return <Text {...textProps}>{children}</Text>
  return (
    <SetText key={`${width} ${text}`} {...textProps}>
      {text
        .split(/\s*·\s*/)
        .map(phrase => (phrase.length * fontScale > LONGEST_WHOLE ? phrase : whole(phrase)))
        .join('\u00a0· ')}
    </SetText>
  )
}

/** How a text breaks is known once it has been set: the dots that end a line then go. */
function SetText({ children, ...textProps }: TextProps) {
  const [lines, setLines] = useState<string>()
  const dropDots = ({ nativeEvent }: TextLayoutEvent) => {
    const set = nativeEvent.lines.map(line => line.text.trimEnd())
    if (set.some(line => line.endsWith('·'))) {
      setLines(set.map(line => line.replace(/\s*·$/, '')).join('\n'))
    }
  }
  return (
    <Text {...textProps} onTextLayout={dropDots}>
      {lines ?? children}
    </Text>
  )
}

const isText = (node: ReactNode) => typeof node === 'string' || typeof node === 'number'

const whole = (phrase: string) => phrase.replaceAll(' ', '\u00a0')
