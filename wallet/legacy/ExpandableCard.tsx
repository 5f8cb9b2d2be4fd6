/*
 * Draws a card whose header row shows or hides the content below it. The open state lives in the
 * component and starts closed, while the texts and the content come from the caller.
 */
import { Text, useTheme, View } from '@quorvex/wallet/kit'
import { type ReactNode, useState } from 'react'
import { Pressable } from 'react-native'

type ExpandableCardProps = {
  title: string
  value: string
  /**
   * Used both as a key of the theme's status colours, for the dot, and as the text colour of the
   * value, so a new tone must exist in both.
   */
  tone: 'success' | 'error'
  /**
   * Mounted only while the card is open, so state inside them is lost when it folds.
   */
  children: ReactNode
}

/** Shows one amount. A press unfolds the limits on which it depends. */
export function ExpandableCard({ title, value, tone, children }: ExpandableCardProps) {
  const { theme } = useTheme()
  const [isOpen, setIsOpen] = useState(false)
  return (
    <View variant="card" padding="md" gap="sm" bordered shadow="sm">
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={{ flexDirection: 'row', alignItems: 'center', gap: theme.spacing.sm }}
      >
        <View
          rounded="full"
          style={{ width: 10, height: 10, backgroundColor: theme.colors.status[tone] }}
        />
        <View style={{ flex: 1 }}>
          <Text semibold>{title}</Text>
          <Text variant="caption" color="tertiary">
            {`Tap to ${isOpen ? 'hide' : 'view'} limits`}
          </Text>
        </View>
        <Text semibold color={tone}>
          {value}
        </Text>
        <Text variant="caption" color="tertiary">
          {isOpen ? '▲' : '▼'}
        </Text>
      </Pressable>
      {isOpen && children}
    </View>
  )
}
