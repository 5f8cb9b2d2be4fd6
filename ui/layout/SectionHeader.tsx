/*
 * Lays out a section's title as a level 2 heading, with optional content at the right edge.
 */
import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { Text } from '../text/Text'
import { HStack } from './Box'

type SectionHeaderProps = { title: string; right?: ReactNode; style?: StyleProp<ViewStyle> }

export function SectionHeader({ title, right, style }: SectionHeaderProps) {
  return (
    <HStack gap="sm" justify="space-between" style={[ROW, style]}>
      <Text variant="label" color="textSecondary" role="heading" aria-level={2} style={TITLE}>
        {title}
      </Text>
      {right && <View style={RIGHT}>{right}</View>}
    </HStack>
  )
}

/** `right` wraps to the next line if it would leave no space for the title. */
const ROW = { minHeight: 20, flexWrap: 'wrap' } as const
/**
 * Wrapping is decided by this basis: in a row 400 wide, the title counts as 140, however long it
 * is. It then grows into the free space.
 */
const TITLE = { flexGrow: 1, flexShrink: 1, flexBasis: '35%' } as const
/**
 * The automatic margin keeps the content at the right edge even on a line of its own.
 */
const RIGHT = { flexShrink: 0, marginLeft: 'auto' } as const
