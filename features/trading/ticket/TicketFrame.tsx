import {
  Keypad,
  LockableFields,
  spacing,
  typography,
  useRoomForLetters,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { type ReactNode, startTransition, useEffect, useRef, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { OrderFlow } from '../flow/OrderFlow'
import { useKeypadCovers } from './useKeypadCovers'
import type { Submission } from './useSubmission'
import { useTicketStep } from './useTicketStep'

/** A value of the ticket as the keypad edits it. */
export type Entry = {
  text: string
  onChange: (text: string) => void
  keypad: { allowDecimal: boolean; allowNegative: boolean; maxLength: number }
}

export const AMOUNT_KEYPAD = { allowDecimal: true, allowNegative: false, maxLength: 7 }

type TicketFrameProps = {
  /** Covers the ticket while its order goes out. */
  submission: Submission
  onClose: () => void
  /** What the player edits right now. */
  entry?: Entry
  onEntryDone: () => void
  /** What there is to know before the order goes out. It may grow while its keys are pressed: they stay. */
  notes?: ReactNode
  /** Stays under the scrolling part: what confirms the order. */
  footer: ReactNode
  /** Lies over the ticket. */
  overlay?: ReactNode
  /** Beneath that the ticket is neither used nor read aloud. */
  isCovered?: boolean
  /** The price and the amount. */
  children: ReactNode
  /** The usual amounts. */
  amounts: ReactNode
  /** All that follows them. */
  details: ReactNode
}

/** Above the cells of the price and the line there is only what they are called. */
const ABOVE_PRICES = spacing.lg + typography.caption.lineHeight

/** In a lower window only the keypad and what it types find room: the order waits until that is done. */
const LOWEST_FOR_ALL = 515

export function TicketFrame({
  submission,
  onClose,
  entry,
  onEntryDone,
  notes,
  footer,
  overlay,
  isCovered = false,
  children,
  amounts,
  details,
}: TicketFrameProps) {
  const { colors } = useTheme().theme
  const isCovering = useKeypadCovers()
  const { bottom } = useSafeAreaInsets()
  const column = useRef<ScrollView>(null)
  const [room, setRoom] = useState(0)
  const [entriesEnd, setEntriesEnd] = useState(0)
  const [amountsHeight, setAmountsHeight] = useState(0)
  const [detailsHeight, setDetailsHeight] = useState(0)
  // A tap on a price shows what can be used at once; the rest comes a frame later. A ticket
  // that still waits for its outcome runs no effects, and so has none of it yet.
  const [isComplete, setIsComplete] = useState(false)
  useEffect(() => startTransition(() => setIsComplete(true)), [])
  const isEditing = entry !== undefined
  const isSending = submission.sent !== undefined
  const isOutOfReach = isSending || isCovered
  useTicketStep(isEditing && !isSending, onEntryDone)
  const isOnlyEditing = useRoomForLetters() < LOWEST_FOR_ALL && isEditing
  const isAmount = entry?.keypad === AMOUNT_KEYPAD
  // Beside the keypad a small phone has no room for all that can be edited. The amount stands last.
  const excess = Math.max(0, entriesEnd - room)
  const isLabelCut = excess > spacing.lg
  const offset = isLabelCut ? Math.max(ABOVE_PRICES, isAmount ? excess : 0) : excess
  useEffect(() => {
    if (isEditing) column.current?.scrollTo({ y: offset })
  }, [isEditing, offset])
  // What the keypad would cut begins below its edge.
  const edge = isEditing && isCovering ? offset + room : 0
  const amountsTop = entriesEnd + spacing.sm
  const aboveAmounts = spaceAbove(amountsTop, amountsHeight, edge)
  const detailsTop = amountsTop + aboveAmounts + amountsHeight + spacing.lg
  const aboveDetails = spaceAbove(detailsTop, detailsHeight, edge)

  return (
    <View style={FILLING}>
      <LockableFields isLocked={isOutOfReach} aria-hidden={isOutOfReach} gap="none" style={FILLING}>
        <ScrollView
          ref={column}
          onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ flexGrow: 1, gap: spacing.lg, padding: spacing.lg }}
        >
          <View
            onLayout={({ nativeEvent: { layout } }) =>
              setEntriesEnd(layout.y + layout.height + spacing.sm)
            }
            style={{ gap: spacing.lg }}
          >
            {children}
          </View>
          <View
            onLayout={({ nativeEvent }) => setAmountsHeight(nativeEvent.layout.height)}
            style={{ marginTop: aboveAmounts }}
          >
            {isComplete && amounts}
          </View>
          <VStack
            gap="lg"
            onLayout={({ nativeEvent }) => setDetailsHeight(nativeEvent.layout.height)}
            style={{ flexGrow: 1, marginTop: aboveDetails }}
          >
            {isComplete && details}
          </VStack>
        </ScrollView>
        <VStack
          style={{
            paddingHorizontal: spacing.lg,
            paddingTop: spacing.sm,
            paddingBottom: spacing.lg + bottom,
            // The keypad leaves room for only a part of the details.
            borderTopWidth: isEditing ? 1 : 0,
            borderColor: colors.border,
          }}
        >
          {!isOnlyEditing && notes}
          {entry && (
            <Keypad
              // Odds are written "+150", but the keypad knows only the minus.
              value={entry.text.replace('+', '')}
              onChange={entry.onChange}
              onDone={onEntryDone}
              // It hears a keyboard from wherever that types.
              disabled={isSending}
              {...entry.keypad}
              style={{ marginHorizontal: -spacing.lg }}
            />
          )}
          {!isOnlyEditing && footer}
        </VStack>
      </LockableFields>
      {overlay}
      {submission.sent && <OrderFlow {...submission} sent={submission.sent} onClose={onClose} />}
    </View>
  )
}

function spaceAbove(top: number, height: number, edge: number): number {
  return top < edge && top + height > edge ? edge - top : 0
}

const FILLING = { flexGrow: 1, flexShrink: 1 }
