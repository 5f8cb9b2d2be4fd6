/*
 * Renders a contest as a single pressable line, with its title above its day, that pushes the
 * contest's own page. It shows no prices and keeps no state: everything comes from the contest
 * passed in, and the contest type in the route is fixed to "tournament".
 */
import type { BoardContest } from '@quorvex/api'
import { formatDate, HStack, Icon, spacing, Text, useTheme, VStack } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable } from 'react-native'

/** A single line for a tournament that can't be traded itself yet. */
export function CardRow({ contest }: { contest: BoardContest }) {
  const { colors } = useTheme().theme
  // The date may be missing. The caption below then stays empty, because the check stops before
  // formatDate is called with undefined.
  const { contest_id, title, scheduled_datetime } = contest
  return (
    <Link
      asChild
      push
      href={{
        pathname: '/markets/[contest_id]',
        params: { contest_id: String(contest_id), contest_type: 'tournament' },
      }}
    >
      <Pressable
        style={{
          minHeight: 52,
          justifyContent: 'center',
          paddingVertical: spacing.sm,
          borderTopWidth: 1,
          borderColor: colors.border,
        }}
      >
        <HStack gap="sm">
          <VStack gap="none" flex={1}>
            <Text variant="bodyMedium" numberOfLines={2}>
              {title}
            </Text>
            <Text variant="caption" color="textSecondary">
              {scheduled_datetime && formatDate(scheduled_datetime, 'day')}
            </Text>
          </VStack>
          <Icon name="chevron-right" size={18} color="textTertiary" />
        </HStack>
      </Pressable>
    </Link>
  )
}
