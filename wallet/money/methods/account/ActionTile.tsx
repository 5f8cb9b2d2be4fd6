/*
 * Draws a pressable tile with an icon, a label and a subtitle, in colors that the caller chooses.
 * The presence of onPress alone decides whether it is enabled.
 */
import { radius, spacing, Text } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { Pressable } from 'react-native'

type ActionTileProps = {
  icon: ReactNode
  label: string
  subtitle: string
  background: string
  border: string
  /** Without it, the tile is disabled. */
  onPress?: () => void
}

/** A button for one action. Two of them fit in a row. */
export function ActionTile({
  icon,
  label,
  subtitle,
  background,
  border,
  onPress,
}: ActionTileProps) {
  // The 40% basis leaves room for the gap between two tiles, and flexGrow then stretches them to
  // fill the row.
  return (
    <Pressable
      role="button"
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      style={{
        flexGrow: 1,
        flexBasis: '40%',
        gap: spacing.xs,
        padding: spacing.md,
        borderRadius: radius.md,
        borderWidth: 1,
        borderColor: border,
        backgroundColor: background,
      }}
    >
      {icon}
      <Text variant="bodyMedium">{label}</Text>
      <Text variant="caption" color="textSecondary">
        {subtitle}
      </Text>
    </Pressable>
  )
}
