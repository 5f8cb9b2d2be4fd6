import type { ContestType } from '@quorvex/api'
import { HStack, Icon, spacing, Text } from '@quorvex/ui'
import { Link } from 'expo-router'
import type { ReactNode } from 'react'
import { Pressable } from 'react-native'

type CardHeaderProps = {
  contestId: string
  contestType: ContestType
  /** The text of the link, such as "View game". */
  label: string
  children: ReactNode
}

/** The top line of a card. It links to the page with all markets of the contest. */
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
      {/* The padding makes the line easier to tap, and the negative margin keeps the layout unchanged. */}
      <Pressable aria-label={label} style={{ padding: spacing.sm, margin: -spacing.sm }}>
        <HStack justify="space-between" gap="sm">
          {/* With large text, the time wraps below the badge. */}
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
