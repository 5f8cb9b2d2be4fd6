/*
 * Draws the column of navigation on desktops, in two parts. The upper part scrolls and holds the
 * brand, the tabs and the player's controls; the lower part stays in place with the balance or the
 * button for signing in. Tabs come from the same TABS list as the phone's tab bar, so both offer
 * the same places in the same order. The controls and the lower part each read the session and
 * stay empty until it is ready, while the brand and the tabs show at once.
 */
import { LocationPill } from '@quorvex/exchange/location'
import { NotificationBell } from '@quorvex/features/notifications'
import { AppearanceToggle, ErrorBoundary } from '@quorvex/frame'
import { BalancePill } from '@quorvex/frame/balance'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  HStack,
  Icon,
  type IconName,
  radius,
  spacing,
  Text,
  useTheme,
  VStack,
} from '@quorvex/ui'
import { type Href, Link, router, usePathname } from 'expo-router'
import { Pressable, ScrollView, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'
import { BrandMark } from './BrandMark'
import { ClaimGiftPill } from './ClaimGiftPill'
import { FeedbackButton } from './FeedbackButton'
import { TABS } from './navigation'

type PageLink = { label: string; href: Href; icon: IconName }

/**
 * Pages outside the tabs, listed in the order shown. The label is also the React key and the name
 * for screen readers, so it must be unique. These links are for visitors too: only `ready` is
 * checked before they are shown.
 */
const PAGE_LINKS: PageLink[] = [
  { label: 'Activity', href: '/activity', icon: 'users' },
  { label: 'Groups', href: '/groups', icon: 'trophy' },
  { label: 'Challenges', href: '/h2h', icon: 'zap' },
  { label: 'Account', href: '/account', icon: 'user' },
]

export function Sidebar() {
  const { theme } = useTheme()
  const { top } = useSafeAreaInsets()
  // `flexGrow: 1` makes the scrolled content at least as tall as its area. That leaves free space
  // for the automatic margin in PlayerControls to take up; without it, the controls would sit
  // right below the tabs. In a low window there is no free space, and the content scrolls instead.
  return (
    <View
      role="navigation"
      style={{
        width: theme.layout.sidebar,
        paddingTop: top,
        borderRightWidth: 1,
        borderRightColor: theme.colors.border,
        backgroundColor: theme.colors.surface,
      }}
    >
      <ScrollView
        contentContainerStyle={{
          flexGrow: 1,
          padding: spacing.md,
          paddingBottom: 0,
          gap: spacing.xl,
        }}
        showsVerticalScrollIndicator={false}
      >
        <Link href="/markets" aria-label="Quorvex" dismissTo asChild>
          <Pressable>
            <HStack gap="sm" padding="sm">
              <BrandMark />
              <Text variant="h3">Quorvex</Text>
            </HStack>
          </Pressable>
        </Link>
        <VStack gap="xs">
          {TABS.map(tab => (
            <TabLink key={tab.segment} {...tab} />
          ))}
        </VStack>
        <PlayerControls />
      </ScrollView>
      <BalanceOrSignIn />
    </View>
  )
}

function TabLink({ label, href, icon, segment }: (typeof TABS)[number]) {
  const { colors } = useTheme().theme
  // Looks for the segment within the path, so a tab stays marked on the pages below it:
  // "/portfolio/order/7" contains "portfolio". On "/h2h" no tab is marked.
  const isActive = usePathname().includes(segment)
  const color = isActive ? 'primary' : 'textSecondary'
  // `dismissTo` goes back to the tab if it is already open in the stack, instead of putting
  // another copy on top. With `asChild`, the Pressable itself becomes the link, so it needs no
  // `onPress` of its own. `aria-current` is left out for the other tabs.
  return (
    <Link
      href={href}
      aria-label={label}
      aria-current={isActive ? 'page' : undefined}
      dismissTo
      asChild
    >
      <Pressable
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: spacing.md,
          minHeight: 44,
          paddingHorizontal: spacing.md,
          borderRadius: radius.md,
          backgroundColor: isActive ? colors.surfaceMuted : 'transparent',
        }}
      >
        <Icon name={icon} size={20} color={color} />
        <Text variant="bodyMedium" color={color}>
          {label}
        </Text>
      </Pressable>
    </Link>
  )
}

function PlayerControls() {
  const { ready } = useApi()
  // Wait until the session has been restored, because visitors see fewer of these controls.
  if (!ready) return null
  // The automatic margin pushes the group to the bottom of the scrolling part. The boundary
  // encloses just the first three controls, so an error in one of them doesn't take the page links
  // and the feedback button with it.
  return (
    <VStack gap="sm" style={{ marginTop: 'auto' }}>
      <ErrorBoundary>
        <LocationPill testID="sidebar-location" />
        <AppearanceToggle />
        <NotificationBell />
      </ErrorBoundary>
      {PAGE_LINKS.map(({ label, href, icon }) => (
        <Link key={label} href={href} aria-label={label} asChild>
          <Pressable>
            <HStack gap="md" paddingX="md" style={{ minHeight: 36 }}>
              <Icon name={icon} size={18} color="textSecondary" />
              <Text color="textSecondary">{label}</Text>
            </HStack>
          </Pressable>
        </Link>
      ))}
      <FeedbackButton variant="row" />
    </VStack>
  )
}

/**
 * The balance, or the button for signing in. Below the scrolling part, so that it stays visible in low
 * windows.
 */
function BalanceOrSignIn() {
  const { colors } = useTheme().theme
  const { ready, authenticated } = useApi()
  // `authenticated` can't be relied on before the session is restored. Without this line,
  // signed-in players would briefly get the button for signing in.
  if (!ready) return null
  // The margin of -1 moves the top border over the last pixel of the scrolling part. Inside, the
  // balance and the gift pill may wrap, because the sidebar has a fixed width that they might not
  // both fit.
  return (
    <View
      style={{
        marginTop: -1,
        padding: spacing.md,
        paddingTop: spacing.sm,
        borderTopWidth: 1,
        borderColor: colors.border,
      }}
    >
      {authenticated ? (
        <VStack gap="sm" paddingY="sm">
          <Text variant="label" color="textSecondary">
            Balance
          </Text>
          <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
            <ErrorBoundary>
              <BalancePill size="md" testID="sidebar-balance" />
              <ClaimGiftPill />
            </ErrorBoundary>
          </HStack>
        </VStack>
      ) : (
        <Button title="Sign in" fullWidth onPress={() => router.push('/(auth)/sign-in')} />
      )}
    </View>
  )
}
