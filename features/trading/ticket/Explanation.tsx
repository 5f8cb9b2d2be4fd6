import { focusInto } from '@quorvex/platform/focusInto'
import { Card, spacing } from '@quorvex/ui'
import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react'
import { Pressable, StyleSheet, View } from 'react-native'
import { useTicketInnerPage } from './useTicketInnerPage'

type ExplanationProps = {
  /** The part of the ticket that is explained. */
  anchor: View
  onClose: () => void
  children: ReactNode
}

/** Floats over the ticket, just below the part that it explains. A tap anywhere else closes it. */
export function Explanation({ anchor, onClose, children }: ExplanationProps) {
  const layer = useRef<View>(null)
  const text = useRef<View>(null)
  const [top, setTop] = useState<number>()
  const [size, setSize] = useState({ ticket: 0, text: 0 })
  useTicketInnerPage(true, onClose)
  // The button that opened this is locked now, so move the focus here.
  useEffect(() => focusInto(text.current), [])

  useLayoutEffect(() => {
    anchor.measureInWindow((_x, y, _width, height) => {
      layer.current?.measureInWindow((_left, ticketY) => setTop(y + height + spacing.xs - ticketY))
    })
  }, [anchor])

  const maxTop = Math.max(0, size.ticket - size.text - spacing.lg)
  return (
    <View
      ref={layer}
      onLayout={({ nativeEvent }) => {
        const { height } = nativeEvent.layout
        setSize(before => ({ ...before, ticket: height }))
      }}
      style={StyleSheet.absoluteFill}
    >
      <Pressable
        role="button"
        aria-label="Close"
        onPress={onClose}
        style={StyleSheet.absoluteFill}
      />
      <View
        ref={text}
        tabIndex={-1}
        onLayout={({ nativeEvent }) => {
          const { height } = nativeEvent.layout
          setSize(before => ({ ...before, text: height }))
        }}
        style={{
          position: 'absolute',
          left: spacing.lg,
          right: spacing.lg,
          top: Math.min(top ?? 0, maxTop),
          // Hidden until its position has been measured.
          opacity: top === undefined || size.text === 0 ? 0 : 1,
        }}
      >
        <Card elevated bordered padding="md" gap="sm">
          {children}
        </Card>
      </View>
    </View>
  )
}
