/*
 * Draws the bar above the page on phones, with the brand or a back button on the left and the
 * player's controls on the right. AppBar decides from the path whether there is a bar at all, then
 * hands the same path to PhoneBar, which picks the left side with it. The controls wait for the
 * session. Pressing one may push a route or set a flag in the shared useOpenSheets store; no sheet
 * is rendered here.
 */
import { useUnreadCount } from '@quorvex/features/notifications'
import { ErrorBoundary, goBack, ShellSlot } from '@quorvex/frame'
import { BalancePill } from '@quorvex/frame/balance'
import { useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import {
  Avatar,
  HStack,
  Icon,
  spacing,
  Text,
  TouchExtension,
  touchExtensionFor,
  useTheme,
} from '@quorvex/ui'
import { router, usePathname } from 'expo-router'
import { Pressable, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { BrandMark } from './BrandMark'
import { ClaimGiftPill } from './ClaimGiftPill'
import { displayName } from './displayName'
import { FeedbackButton } from './FeedbackButton'
import { fallbackRoot, isUnder, PAGES_WITHOUT_APP_BAR, showsBrand } from './navigation'
import { useOpenSheets } from './openSheets'

export function AppBar() {
  const path = usePathname()
  // Compares whole path segments, so pages below a listed root lose the bar too. PhoneBar isn't
  // mounted then, and none of its hooks run.
  if (PAGES_WITHOUT_APP_BAR.some(root => isUnder(path, root))) return null
  return (
    <ShellSlot shell="tabs">
      <PhoneBar path={path} />
    </ShellSlot>
  )
}

/**
 * Sizes both the picture and the touch area around it, so the two stay matched when this changes.
 */
const AVATAR_SIZE = 32

function PhoneBar({ path }: { path: string }) {
  const { ready } = useApi()
  const { colors } = useTheme().theme
  // The inset is added as padding outside the row of 52, so the row keeps its height and starts
  // below the status bar.
  const { top } = useSafeAreaInsets()
  return (
    <View
      style={{
        paddingTop: top,
        borderBottomWidth: 1,
        borderBottomColor: colors.border,
        backgroundColor: colors.surface,
      }}
    >
      <HStack justify="space-between" paddingX="lg" style={{ height: 52 }}>
        {showsBrand(path) ? <BrandMark /> : <BackButton path={path} />}
        {/* Wait until the session has been restored. Otherwise, signed-in players would see "Sign in" for a
            moment. */}
        {ready && (
          <HStack gap="sm">
            <ErrorBoundary>
              <ClaimGiftPill />
              <FeedbackButton />
              <BalancePill />
              <AccountButton />
            </ErrorBoundary>
          </HStack>
        )}
      </HStack>
    </View>
  )
}

/**
 * The negative margin cancels the padding on the left: the touch area grows, but the icon stays in
 * line with the edge of the row. With no earlier page, "/portfolio/order/7" leads to
 * "/(tabs)/portfolio".
 */
function BackButton({ path }: { path: string }) {
  return (
    <Pressable
      role="button"
      aria-label="Back"
      onPress={() => goBack(fallbackRoot(path))}
      style={{ padding: spacing.sm, marginLeft: -spacing.sm }}
    >
      <Icon name="chevron-left" size={24} />
    </Pressable>
  )
}

function AccountButton() {
  const { authenticated } = useApi()
  const { data: player } = useMe()
  const unreadCount = useUnreadCount()

  // PhoneBar mounts this button only when `ready` is set, so false means signed out here, not
  // "still unknown". The hooks stand above this branch because they must run in the same order for
  // visitors and players.
  if (!authenticated) {
    return (
      <Pressable
        role="button"
        aria-label="Sign in"
        onPress={() => router.push('/(auth)/sign-in')}
        style={{ paddingVertical: spacing.sm }}
      >
        <Text variant="bodyMedium" color="primary">
          Sign in
        </Text>
      </Pressable>
    )
  }
  // The player may still be loading. Then `displayName` returns undefined and the avatar gets no
  // picture, but the button already works. `setState` merges, so `feedback` keeps its value.
  return (
    <Pressable
      role="button"
      aria-label={unreadCount > 0 ? 'You, unread notifications' : 'You'}
      hitSlop={touchExtensionFor(AVATAR_SIZE)}
      onPress={() => useOpenSheets.setState({ you: true })}
    >
      <TouchExtension y={touchExtensionFor(AVATAR_SIZE)} x={touchExtensionFor(AVATAR_SIZE)} />
      <Avatar name={displayName(player)} uri={player?.profile_pic} size={AVATAR_SIZE} />
      {unreadCount > 0 && <UnreadDot />}
    </Pressable>
  )
}

/**
 * The border has the colour of the bar, so it looks like a gap between the dot and the avatar and
 * leaves a core of 10 - 2 × 2 = 6. Hidden from screen readers because the button's label already
 * mentions unread notifications.
 */
function UnreadDot() {
  const { colors } = useTheme().theme
  return (
    <View
      aria-hidden
      style={{
        position: 'absolute',
        top: 0,
        right: 0,
        width: 10,
        height: 10,
        borderRadius: 5,
        borderWidth: 2,
        borderColor: colors.surface,
        backgroundColor: colors.primary,
      }}
    />
  )
}
