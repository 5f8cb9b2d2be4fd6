import { Keypad, spacing, Text, useBreakpoint, VStack } from '@quorvex/ui'
import { type ReactNode, useEffect, useRef } from 'react'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { subtitleOf } from '../slip/activeSlip'
import type { SlipSelection } from '../slip/useSlip'

/** A value of the ticket as the keypad edits it. */
export type Entry = {
  text: string
  onChange: (text: string) => void
  keypad: { allowDecimal: boolean; allowNegative: boolean; maxLength: number }
}

export const AMOUNT_KEYPAD = { allowDecimal: true, allowNegative: false, maxLength: 7 }

type TicketFrameProps = {
  selection: SlipSelection
  /** What the player edits right now. */
  entry?: Entry
  onEntryDone: () => void
  /** Stays under the scrolling part: what confirms the order, and what there is to know before. */
  footer: ReactNode
  /** Covers the ticket while an order goes out. */
  overlay?: ReactNode
  children: ReactNode
}

/** The keypad takes a moment to take its room. */
const SCROLL_WAIT_MS = 80

export function TicketFrame({
  selection,
  entry,
  onEntryDone,
  footer,
  overlay,
  children,
}: TicketFrameProps) {
  const { bottom } = useSafeAreaInsets()
  const column = useRef<ScrollView>(null)
  const isEditing = entry !== undefined
  useEffect(() => {
    if (!isEditing) return
    // All that can be edited stands at the top.
    const scrolling = setTimeout(() => column.current?.scrollTo({ y: 0 }), SCROLL_WAIT_MS)
    return () => clearTimeout(scrolling)
  }, [isEditing])

  return (
    <View style={{ flexGrow: 1, flexShrink: 1 }}>
      <ScrollView
        ref={column}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ gap: spacing.lg, padding: spacing.lg }}
      >
        <DesktopHeading selection={selection} />
        {children}
      </ScrollView>
      <VStack
        style={{
          paddingHorizontal: spacing.lg,
          paddingTop: spacing.sm,
          paddingBottom: spacing.lg + bottom,
        }}
      >
        {entry && (
          <Keypad
            value={entry.text}
            onChange={entry.onChange}
            onDone={onEntryDone}
            {...entry.keypad}
            style={{ marginHorizontal: -spacing.lg }}
          />
        )}
        {footer}
      </VStack>
      {overlay}
    </View>
  )
}

/** Elsewhere the sheet's own header says it. */
function DesktopHeading({ selection }: { selection: SlipSelection }) {
  const { isDesktopFull } = useBreakpoint()
  if (!isDesktopFull) return null
  const context = subtitleOf(selection)
  return (
    <VStack gap="xs">
      <Text variant="caption" color="textSecondary" numberOfLines={2}>
        {selection.action === 'sell' ? `Sell · ${context}` : context}
      </Text>
      <Text variant="h2" role="heading" aria-level={2}>
        {selection.title}
      </Text>
    </VStack>
  )
}
