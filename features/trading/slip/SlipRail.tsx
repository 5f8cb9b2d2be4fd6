import {
  dismissSlip,
  type SlipSelection,
  selectionSubtitle,
  selectionTitle,
  useSlip,
} from '@quorvex/exchange/slip'
import { focusInto } from '@quorvex/platform/focusInto'
import {
  AnimatedView,
  createAnimation,
  duration,
  easing,
  HStack,
  Icon,
  layout,
  spacing,
  Text,
  useBreakpoint,
  useMotion,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { View } from 'react-native'
import { TicketHeaderProvider, useHeaderOutlet } from '../ticket/header'
import { TicketBody } from './TicketBody'

/** Slightly longer than the closing animation. */
const CLOSED_AFTER_MS = duration.fast + 40

/** The order ticket beside the page, on wide desktops. Shown while the slip contains an outcome. */
export function SlipRail() {
  const { isDesktopFull } = useBreakpoint()
  const selection = useSlip(({ selections }) => selections[0])
  const { ms } = useMotion()
  // The last selection, which remains visible during the closing animation.
  const [shown, setShown] = useState(selection)
  if (selection && selection !== shown) setShown(selection)
  // After an empty slip, the next outcome gets a new ticket, even if the last one is still closing.
  const [current, setCurrent] = useState({ selection, ticket: 0 })
  if (selection !== current.selection) {
    setCurrent({ selection, ticket: current.ticket + (current.selection ? 0 : 1) })
  }

  const isClosing = selection === undefined
  useEffect(() => {
    if (!isClosing) return
    const leaving = setTimeout(() => setShown(undefined), ms(CLOSED_AFTER_MS))
    return () => clearTimeout(leaving)
  }, [isClosing, ms])

  if (!isDesktopFull || !shown) return null
  return <Rail key={current.ticket} selection={shown} isClosing={isClosing} />
}

type RailProps = { selection: SlipSelection; isClosing: boolean }

function Rail({ selection, isClosing }: RailProps) {
  const { colors } = useTheme().theme
  const { reduced } = useMotion()
  const { header, title, right } = useHeaderOutlet()
  const rail = useRef<View>(null)
  const { order_context_hash: hash } = selection
  // Moves the focus into the rail. Otherwise keyboard users would have to tab through the page to reach it.
  useEffect(() => {
    if (hash && !isClosing) return focusInto(rail.current)
  }, [hash, isClosing])
  return (
    // Takes its full width at once, because animating the width would cause a page layout in every frame.
    <View
      ref={rail}
      role="region"
      // When the focus enters the rail, screen readers read only this label.
      aria-label={`Order ticket: ${title ?? selectionTitle(selection)}`}
      tabIndex={-1}
      style={{ width: layout.slipPanel, overflow: 'hidden' }}
    >
      <AnimatedView
        style={[
          {
            flex: 1,
            borderLeftWidth: 1,
            borderColor: colors.border,
            backgroundColor: colors.surface,
          },
          !reduced && (isClosing ? LEAVING : ENTERING),
        ]}
      >
        <RailHeader selection={selection} title={title} right={right} />
        <TicketHeaderProvider value={header}>
          <TicketBody selection={selection} onClose={dismissSlip} />
        </TicketHeaderProvider>
      </AnimatedView>
    </View>
  )
}

const VISIBLE = { opacity: 1, transform: [{ translateX: 0 }] }
const HIDDEN = { opacity: 0, transform: [{ translateX: layout.slipPanel }] }

const ENTERING = createAnimation(
  { from: HIDDEN, to: VISIBLE },
  { ms: duration.slow, curve: easing.standard },
)
const LEAVING = createAnimation(
  { from: VISIBLE, to: HIDDEN },
  { ms: duration.fast, curve: easing.exit, fillForwards: true },
)

type RailHeaderProps = { selection: SlipSelection; title: string | undefined; right: ReactNode }

function RailHeader({ selection, title, right }: RailHeaderProps) {
  const context = selectionSubtitle(selection)
  return (
    <VStack gap="xs" style={{ padding: spacing.lg, paddingBottom: 0 }}>
      <HStack align="flex-start">
        <Text variant="caption" color="textSecondary" numberOfLines={2} style={{ flex: 1 }}>
          {selection.action === 'sell' ? `Sell · ${context}` : context}
        </Text>
        {right}
        <Icon.Button
          icon="x"
          size={20}
          color="textSecondary"
          label="Close"
          reach={10}
          onPress={dismissSlip}
        />
      </HStack>
      <Text variant="h2" role="heading" aria-level={2}>
        {title ?? selection.title}
      </Text>
    </VStack>
  )
}
