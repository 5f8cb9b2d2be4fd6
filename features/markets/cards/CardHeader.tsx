import type { ContestType } from '@quorvex/api'
import { HStack, Icon, spacing, Text } from '@quorvex/ui'
import { Link } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable } from 'react-native'

type CardHeaderProps = {
  contestId: string
  contestType: ContestType
  /** What the link opens: "View game". */
  label: string
  children: ReactNode
}

/** The top line of a card, which leads to everything that can be traded there. */
export function CardHeader({ contestId, contestType, label, children }: CardHeaderProps) {
  return (
    <Link
      asChild
      push
      href={{
        pathname: '/markets/[contest_id]',
        params: { contest_id: contestId, contest_type: contestType },
      }}
    >
      {/* Reaches beyond the line, which is too low for a finger, and takes no room for it. */}
      <Pressable aria-label={label} style={{ padding: spacing.sm, margin: -spacing.sm }}>
        <HStack justify="space-between" gap="sm">
          {/* Large letters put the time below the badge. */}
          <HStack gap="sm" style={{ flexShrink: 1, flexWrap: 'wrap', rowGap: spacing.xs }}>
            {children}
          </HStack>
          <HStack gap="none">
            <Text variant="caption" color="textSecondary">
              {label}
            </Text>
            <Icon name="chevron-right" size={16} color="textSecondary" />
          </HStack>
        </HStack>
      </Pressable>
    </Link>
  )
}
