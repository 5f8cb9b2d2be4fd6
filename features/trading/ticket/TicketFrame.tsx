import {
  Keypad,
  LockableFields,
  spacing,
  typography,
  useFontAdjustedHeight,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { type ReactNode, startTransition, useEffect, useRef, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { OrderFlow } from '../flow/OrderFlow'
import { useKeypadCoversDetails } from './useKeypadCoversDetails'
import type { Submission } from './useSubmission'
import { useTicketInnerPage } from './useTicketInnerPage'

/** A value of the ticket that the keypad can edit. */
export type KeypadValue = {
  text: string
  onChange: (text: string) => void
  keypad: { allowDecimal: boolean; allowNegative: boolean; maxLength: number }
}

export const AMOUNT_KEYPAD = { allowDecimal: true, allowNegative: false, maxLength: 7 }

type TicketFrameProps = {
  /** The order that was sent, if any. Its progress covers the ticket. */
  submission: Submission
  onClose: () => void
  /** The value that the player is editing. Undefined while the keypad is closed. */
  entry?: KeypadValue
  onEntryDone: () => void
  /** Shown above the keypad: the height can change while the player types, and the keys mustn't move. */
  notes?: ReactNode
  /** Stays visible below the scrolling part. Contains the control that confirms the order. */
  footer: ReactNode
  /** Rendered on top of the ticket. */
  overlay?: ReactNode
  /** The overlay covers the ticket, which is then locked and hidden from screen readers. */
  isCovered?: boolean
  /** The fields for the price and the amount. */
  children: ReactNode
  /** Buttons for common amounts. */
  amounts: ReactNode
  /** Everything below the amounts. */
  details: ReactNode
}

/** The height of the labels above the price and line fields. Scrolling by this much hides nothing else. */
const PRICE_LABEL_HEIGHT = spacing.lg + typography.caption.lineHeight

/** Lower windows only have space for the keypad and the value being edited. The rest returns after "Done". */
const MIN_HEIGHT_FOR_ALL = 515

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
  const isCovering = useKeypadCoversDetails()
  const { bottom } = useSafeAreaInsets()
  const scrollView = useRef<ScrollView>(null)
  const [visibleHeight, setVisibleHeight] = useState(0)
  const [entriesEnd, setEntriesEnd] = useState(0)
  const [amountsHeight, setAmountsHeight] = useState(0)
  const [detailsHeight, setDetailsHeight] = useState(0)
  // Render only the price and the amount at first, so that the ticket opens fast. The rest follows in a
  // second render. A blank ticket that waits invisibly runs no effects, so it doesn't render the rest yet.
  const [isComplete, setIsComplete] = useState(false)
  useEffect(() => startTransition(() => setIsComplete(true)), [])
  const isEditing = entry !== undefined
  const isSending = submission.sent !== undefined
  const isLocked = isSending || isCovered
  useTicketInnerPage(isEditing && !isSending, onEntryDone)
  const showsOnlyKeypad = useFontAdjustedHeight() < MIN_HEIGHT_FOR_ALL && isEditing
  const isAmount = entry?.keypad === AMOUNT_KEYPAD
  // Small phones can't show all fields above the keypad, so scroll to the edited one. The amount is the last.
  const excess = Math.max(0, entriesEnd - visibleHeight)
  const isLabelCut = excess > spacing.lg
  const offset = isLabelCut ? Math.max(PRICE_LABEL_HEIGHT, isAmount ? excess : 0) : excess
  useEffect(() => {
    if (isEditing) scrollView.current?.scrollTo({ y: offset })
  }, [isEditing, offset])
  // Content that the keypad's top edge would cut in two moves below that edge.
  const edge = isEditing && isCovering ? offset + visibleHeight : 0
  const amountsTop = entriesEnd + spacing.sm
  const aboveAmounts = marginToClearEdge(amountsTop, amountsHeight, edge)
  const detailsTop = amountsTop + aboveAmounts + amountsHeight + spacing.lg
  const aboveDetails = marginToClearEdge(detailsTop, detailsHeight, edge)

  return (
    <View style={FILL_STYLE}>
      <LockableFields isLocked={isLocked} aria-hidden={isLocked} gap="none" style={FILL_STYLE}>
        <ScrollView
          ref={scrollView}
          onLayout={({ nativeEvent }) => setVisibleHeight(nativeEvent.layout.height)}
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
            // While the keypad is open, the content above is cut off here, so a line marks the edge.
            borderTopWidth: isEditing ? 1 : 0,
            borderColor: colors.border,
          }}
        >
          {!showsOnlyKeypad && notes}
          {entry && (
            <Keypad
              // American odds are written as "+150", but the keypad has no plus key.
              value={entry.text.replace('+', '')}
              onChange={entry.onChange}
              onDone={onEntryDone}
              // The keypad also listens to hardware keyboards, which locking the fields doesn't stop.
              disabled={isSending}
              {...entry.keypad}
              style={{ marginHorizontal: -spacing.lg }}
            />
          )}
          {!showsOnlyKeypad && footer}
        </VStack>
      </LockableFields>
      {overlay}
      {submission.sent && <OrderFlow {...submission} sent={submission.sent} onClose={onClose} />}
    </View>
  )
}

function marginToClearEdge(top: number, height: number, edge: number): number {
  return top < edge && top + height > edge ? edge - top : 0
}

const FILL_STYLE = { flexGrow: 1, flexShrink: 1 }
