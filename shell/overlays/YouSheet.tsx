/*
 * Shows who is signed in, a list of links to pages, and the controls for location and appearance.
 * The rows share one handler maker, `open`, which closes the sheet before it navigates. The
 * notifications row stands apart from `PAGE_LINKS` because its subtitle and badge depend on the
 * unread count.
 */
import { LocationPill } from '@quorvex/exchange/location'
import { useUnreadCount } from '@quorvex/features/notifications'
import { AppearanceToggle } from '@quorvex/frame'
import { useMe } from '@quorvex/frame/player'
import { Avatar, Badge, Divider, HStack, ListRow, Sheet, spacing, Text, VStack } from '@quorvex/ui'
import { type Href, router } from 'expo-router'
import { displayName } from '../bars/displayName'

type YouSheetProps = {
  visible: boolean
  onClose: () => void
}

/**
 * Shown in this order below the notifications. The titles are also the keys of the rows, so each
 * must be different.
 */
const PAGE_LINKS: { title: string; subtitle: string; href: Href }[] = [
  {
    title: 'Activity',
    subtitle: 'What people you follow have been trading',
    href: '/activity',
  },
  { title: 'Groups', subtitle: 'Your groups and their feeds', href: '/groups' },
  { title: 'Challenges', subtitle: "Head-to-head you've sent or received", href: '/h2h' },
  {
    title: 'Trading history',
    subtitle: 'Settled positions and how they did',
    href: '/portfolio/history',
  },
  {
    title: 'Open parlays',
    subtitle: 'Parlays other players are offering',
    href: '/(tabs)/markets/parlays',
  },
  { title: 'Account', subtitle: 'Profile, password, verification, sign out', href: '/account' },
]

/** Links to the player's own pages. On desktops, they are in the sidebar. */
export function YouSheet({ visible, onClose }: YouSheetProps) {
  // There may be no player yet, so the name falls back to "Your account" and the line with the
  // username is left out.
  const { data: player } = useMe()
  const name = displayName(player)
  // With 0 unread, the row has a fixed subtitle and no badge. With 12, the subtitle says "12
  // unread" and the badge "9+"; up to 9, the badge shows the number itself. The comparison with 0
  // makes `trailing` false and not the number 0 when there is no badge.
  const unreadCount = useUnreadCount()
  // Returns a handler, so that `open(href)` can be called while rendering and navigates only on a
  // press. The sheet lives outside the screens, so a change of page wouldn't close it; that is why
  // `onClose` is called first.
  const open = (href: Href) => () => {
    onClose()
    router.push(href)
  }
  return (
    <Sheet visible={visible} onClose={onClose} title="You">
      <VStack>
        <HStack>
          <Avatar name={name} uri={player?.profile_pic} size={44} />
          <VStack flex={1} gap="none">
            <Text variant="bodyMedium" numberOfLines={1}>
              {name ?? 'Your account'}
            </Text>
            {player?.username && (
              <Text variant="caption" color="textSecondary">{`@${player.username}`}</Text>
            )}
          </VStack>
        </HStack>
        <Divider />
        {/* The negative margin cancels the rows' padding, so that their text lines up with the name. */}
        <VStack gap="none" style={{ marginHorizontal: -spacing.md }}>
          <ListRow
            title="Notifications"
            subtitle={unreadCount > 0 ? `${unreadCount} unread` : 'Fills, settlements and invites'}
            trailing={
              unreadCount > 0 && (
                <Badge tone="info" label={unreadCount > 9 ? '9+' : String(unreadCount)} />
              )
            }
            chevron
            onPress={open('/notifications')}
          />
          {PAGE_LINKS.map(({ title, subtitle, href }) => (
            <ListRow key={title} title={title} subtitle={subtitle} chevron onPress={open(href)} />
          ))}
        </VStack>
        <Divider />
        <HStack justify="space-between">
          <LocationPill testID="you-location" />
          <AppearanceToggle />
        </HStack>
      </VStack>
    </Sheet>
  )
}
