/*
 * Draws one notification of the inbox as a pressable card that can also be selected. The row holds
 * no selection of its own: it reports presses through callbacks, and its parent passes the new
 * state back through `selected` and `selecting`.
 */
import type { NotificationsV2Api } from '@quorvex/api'
import { relativeTime, useNow } from '@quorvex/frame/dates'
import { selectedState } from '@quorvex/platform/selectedState'
import { spaceKeyProps } from '@quorvex/platform/spaceKeyProps'
import {
  Badge,
  Card,
  FirstLine,
  HStack,
  type IconName,
  IconTile,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { Pressable, View } from 'react-native'

/**
 * The keys are plain strings, so a category without an entry compiles. It gets the bell as its
 * icon.
 */
const ICONS: Record<string, IconName> = {
  'trading.fills': 'circle-check',
  'trading.expiry': 'clock',
  'trading.settlement': 'trophy',
  'trading.challenges': 'zap',
  'account.money': 'wallet',
  'account.security': 'lock',
  'contests.invites': 'mail',
  'contests.activity': 'users',
  'contests.results': 'trophy',
  'social.reactions': 'zap',
  'social.mentions': 'mail',
  'social.follows': 'user',
  'social.messages': 'mail',
  marketing: 'info',
}

type NotificationRowProps = {
  notification: NotificationsV2Api.InboxNotification
  /**
   * Called only while `selecting` is false.
   */
  onPress: () => void
  selected: boolean
  /**
   * Called by a long press at any time, which is how a selection can start, and by a normal press
   * while `selecting` is true.
   */
  onToggleSelect: () => void
  /** Some row is selected, so pressing this one selects it too instead of opening it. */
  selecting: boolean
}

export function NotificationRow({
  notification,
  onPress,
  selected,
  onToggleSelect,
  selecting,
}: NotificationRowProps) {
  const { colors } = useTheme().theme
  const now = useNow()
  // A missing `event_count` counts as 1, and the badge with the number of events appears from 2.
  const { title, body, category, state, created_at, event_count = 1 } = notification
  const isUnread = state === 'unread'
  // The spoken label skips what is missing: an unread "Order filled" without a body reads "Order
  // filled. unread". `selectedState` gets undefined while nothing is being selected, which keeps
  // "not selected" apart from "selection is not in use". The check mark likewise needs both
  // `selecting` and `selected`.
  return (
    <Pressable
      role="button"
      aria-label={[title, body, isUnread && 'unread'].filter(Boolean).join('. ')}
      {...selectedState(selecting ? selected : undefined)}
      delayLongPress={350}
      onPress={selecting ? onToggleSelect : onPress}
      onLongPress={onToggleSelect}
      {...spaceKeyProps(onToggleSelect)}
      style={{ flexGrow: 1 }}
    >
      <Card tone={selected ? 'accent' : 'default'} padding="md" style={{ flexGrow: 1 }}>
        <HStack gap="md" align="flex-start">
          <IconTile
            name={selecting && selected ? 'check' : (ICONS[category] ?? 'bell')}
            size={36}
            color={selected ? 'primary' : 'textSecondary'}
            background={colors.surfaceMuted}
          />
          <VStack flex={1} gap="xs">
            <HStack gap="sm" align="flex-start">
              {isUnread && (
                <FirstLine of="body">
                  <View
                    style={{
                      width: 8,
                      height: 8,
                      borderRadius: 4,
                      backgroundColor: colors.primary,
                    }}
                  />
                </FirstLine>
              )}
              <Text
                variant={isUnread ? 'bodyMedium' : 'body'}
                numberOfLines={2}
                style={{ flex: 1 }}
              >
                {title}
              </Text>
            </HStack>
            {body ? (
              <Text variant="caption" color="textSecondary" numberOfLines={3}>
                {body}
              </Text>
            ) : null}
            <HStack gap="sm">
              <Text variant="caption" color="textSecondary">
                {relativeTime(created_at, now)}
              </Text>
              {event_count > 1 && <Badge size="sm" label={`${event_count} events`} />}
            </HStack>
          </VStack>
        </HStack>
      </Card>
    </Pressable>
  )
}
