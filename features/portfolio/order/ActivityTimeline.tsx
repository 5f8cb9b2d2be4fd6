/*
 * Draws the events of an order as a vertical timeline, in the order in which they are passed. Each
 * event becomes a step with a round marker on the left and its texts and date on the right, and a
 * line joins the marker to the next one. The kind of the event picks the icon and tone of the
 * marker, except for a settlement, whose tone follows from its amount.
 */
import type { OrderActivityEvent } from '@quorvex/api'
import {
  Box,
  DateText,
  HStack,
  Icon,
  type IconName,
  spacing,
  Text,
  type Tone,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { View } from 'react-native'
import { isOpenAmount } from './orderState'

type Look = { icon: IconName; tone: Tone }

const PLACED: Look = { icon: 'clipboard-list', tone: 'info' }

/**
 * Keyed by the kind of an event. "settled" is missing on purpose of lookup: lookOf handles it
 * first, because its tone isn't fixed.
 */
const ACTIVITY_STYLE: Record<string, Look> = {
  placed: PLACED,
  filled: { icon: 'circle-check', tone: 'positive' },
  expired: { icon: 'clock', tone: 'neutral' },
  cancelled: { icon: 'x', tone: 'neutral' },
  sale_placed: { icon: 'hand-coins', tone: 'info' },
  sale_filled: { icon: 'hand-coins', tone: 'positive' },
  sale_cancelled: { icon: 'x', tone: 'neutral' },
  sale_expired: { icon: 'clock', tone: 'neutral' },
}

/** The history of an order, step by step. */
export function ActivityTimeline({ events }: { events: OrderActivityEvent[] }) {
  return events.map((event, index) => (
    <Step key={event.id} event={event} isLast={index === events.length - 1} />
  ))
}

/**
 * The row stretches both columns to the same height, so the connector can fill what the marker
 * leaves free. The space between two steps is padding inside the text column. As a margin between
 * the rows it would leave a gap in the line. The last step has neither connector nor padding.
 */
function Step({ event, isLast }: { event: OrderActivityEvent; isLast: boolean }) {
  const { title, detail, at, timing } = event
  return (
    <HStack align="stretch">
      <VStack align="center" gap="none">
        <Marker {...lookOf(event)} />
        {!isLast && <Connector />}
      </VStack>
      <VStack gap="none" flex={1} style={{ paddingBottom: isLast ? 0 : spacing.lg }}>
        <Text variant="bodyMedium">{title}</Text>
        {detail && (
          <Text variant="caption" color="textSecondary">
            {detail}
          </Text>
        )}
        <DateText value={at} prefix={timing === 'approximate' ? '~' : ''} />
      </VStack>
    </HStack>
  )
}

function lookOf({ kind, amount }: OrderActivityEvent): Look {
  if (kind === 'settled') return { icon: 'trophy', tone: settlementTone(amount) }
  // A kind without a style of its own looks like a placed order, so an unfamiliar event still gets
  // a marker.
  return ACTIVITY_STYLE[kind] ?? PLACED
}

function settlementTone(amount = 0): 'neutral' | 'positive' | 'negative' {
  // Amounts of up to half a cent either way count as zero: -0.004 is neutral, -12 is negative and
  // 12 is positive. A settlement without an amount is neutral too.
  if (!isOpenAmount(Math.abs(amount))) return 'neutral'
  return amount > 0 ? 'positive' : 'negative'
}

const MARKER_SIZE = 32

function Marker({ icon, tone }: Look) {
  const { theme } = useTheme()
  const { text, tint } = theme.tone[tone]
  // Neutral markers take the general border and surface colors of the theme instead of the text
  // and tint of their tone.
  const isNeutral = tone === 'neutral'
  return (
    <Box
      align="center"
      justify="center"
      radius="pill"
      style={{
        width: MARKER_SIZE,
        height: MARKER_SIZE,
        borderWidth: 1,
        borderColor: isNeutral ? theme.colors.border : text,
        backgroundColor: isNeutral ? theme.colors.surfaceMuted : tint,
      }}
    >
      <Icon name={icon} size={16} color={isNeutral ? 'textSecondary' : tone} />
    </Box>
  )
}

function Connector() {
  const { colors } = useTheme().theme
  return <View style={{ flex: 1, width: 2, backgroundColor: colors.border }} />
}
