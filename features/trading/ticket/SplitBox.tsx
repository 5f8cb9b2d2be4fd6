/*
 * Draws a tinted box with one or two price columns for an order that rests wholly or partly on the
 * book. Whether `now` is given decides the layout: two equal columns with a thin divider, or a
 * single larger one. The same content then goes into a button or a plain view, depending on
 * `onPress`.
 */
import { HStack, Icon, radius, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native'

type Part = { caption: string; price: string; detail: string }

type SplitBoxProps = {
  /** Describes the whole box to screen readers. */
  label: string
  /** The part that trades immediately. Undefined if the whole order rests on the book. */
  now?: Part
  /**
   * Required even without `now`, since it is then the only column.
   */
  rest: Part
  onPress?: () => void
}

/** Shows which part of an order trades immediately, and which part rests on the book. */
export function SplitBox({ label, now, rest, onPress }: SplitBoxProps) {
  const { tone } = useTheme().theme
  const look: StyleProp<ViewStyle> = {
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radius.md,
    backgroundColor: tone.warning.tint,
  }
  const content = (
    <>
      <HStack gap="xs" justify="center">
        <Text variant="caption" color="warning">
          {now ? 'Splits in two' : 'Rests on the book'}
        </Text>
        <Icon name="info" size={14} color="warning" />
      </HStack>
      {now ? (
        <HStack align="stretch">
          <PartColumn {...now} />
          <View style={{ width: 1, backgroundColor: tone.warning.text, opacity: 0.25 }} />
          <PartColumn {...rest} isResting />
        </HStack>
      ) : (
        <PartColumn {...rest} isResting isLarge />
      )}
    </>
  )
  // Without a handler, the box is announced as a single image with `label`, rather than as a
  // button that does nothing.
  if (!onPress) {
    return (
      <View accessible role="img" aria-label={label} style={look}>
        {content}
      </View>
    )
  }
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={look}>
      {content}
    </Pressable>
  )
}

type PartColumnProps = Part & { isResting?: boolean; isLarge?: boolean }

/**
 * In a pair, both columns take `flex: 1` and so get equal widths. A large column stands alone and
 * has no neighbour to share the width with, so it gets no flex.
 */
function PartColumn({ caption, price, detail, isResting, isLarge }: PartColumnProps) {
  return (
    <VStack flex={isLarge ? undefined : 1} align="center" style={{ gap: 2 }}>
      <Text variant="caption" color="textSecondary">
        {caption}
      </Text>
      <Text variant={isLarge ? 'numLg' : 'num'} color={isResting ? 'warning' : 'text'}>
        {price}
      </Text>
      <Text variant="caption" color="textSecondary" align="center">
        {detail}
      </Text>
    </VStack>
  )
}
