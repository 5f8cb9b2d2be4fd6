/*
 * Draws a bell that links to the notifications screen and carries the number of unread ones. With
 * none unread, the bell is dimmed and has no badge.
 */
import { Icon, palette, radius, Text, useTheme } from '@quorvex/ui'
import { Link } from 'expo-router'
import { Pressable, View } from 'react-native'
import { useUnreadCount } from './queries'

export function NotificationBell() {
  const { theme, isDark } = useTheme()
  const { colors, tone } = theme
  // This number sets the spoken label, the bell's colour and the badge. The badge stops at "9+"
  // but the label keeps the exact number: 12 unread are shown as "9+" and read out as
  // "Notifications, 12 unread".
  const count = useUnreadCount()
  return (
    <Link push href="/notifications" asChild>
      <Pressable
        aria-label={count > 0 ? `Notifications, ${count} unread` : 'Notifications'}
        style={{
          width: 44,
          height: 44,
          alignItems: 'center',
          justifyContent: 'center',
          borderRadius: radius.md,
        }}
      >
        <Icon name="bell" color={count > 0 ? 'text' : 'textSecondary'} />
        {count > 0 && (
          <View
            style={{
              position: 'absolute',
              top: 4,
              right: 4,
              minWidth: 18,
              paddingHorizontal: 3,
              borderRadius: radius.pill,
              borderWidth: 2,
              borderColor: colors.surface,
              // In dark mode `colors.info` is too light for the white text.
              backgroundColor: isDark ? tone.info.fill : colors.info,
            }}
          >
            <Text
              align="center"
              style={{ color: palette.white, fontSize: 9, lineHeight: 14 }}
              variant="label"
            >
              {count > 9 ? '9+' : String(count)}
            </Text>
          </View>
        )}
      </Pressable>
    </Link>
  )
}
