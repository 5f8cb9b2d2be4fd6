import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'
import { NameText } from '../text/NameText'
import { HStack } from './Box'

type SectionHeaderProps = { title: string; right?: ReactNode; style?: StyleProp<ViewStyle> }

export function SectionHeader({ title, right, style }: SectionHeaderProps) {
  return (
    <HStack gap="sm" justify="space-between" style={[{ minHeight: 20 }, style]}>
      <NameText
        variant="label"
        color="textSecondary"
        role="heading"
        aria-level={2}
        style={{ flex: 1 }}
        name={title}
      />
      <View style={{ flexShrink: 0 }}>{right}</View>
    </HStack>
  )
}
