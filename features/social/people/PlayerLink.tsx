import type { Id } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { Text } from '@quorvex/ui'
import { Link, router } from 'expo-router'
import type { ReactNode } from 'react'
import { type GestureResponderEvent, Pressable, type ViewStyle } from 'react-native'

type PlayerLinkProps = {
  playerId: Id
  /** Closes the sheet that contains the link, before the page opens. */
  onLeave?: () => void
  style?: ViewStyle
  children: ReactNode
}

/** A link to a player's page. */
export function PlayerLink({ playerId, onLeave, style, children }: PlayerLinkProps) {
  const page = { pathname: '/player/[id]', params: { id: String(playerId) } } as const
  const leave = (event: GestureResponderEvent | MouseEvent) => {
    // The page opens in another tab or window of the browser, so the sheet stays open.
    if ('ctrlKey' in event && (event.ctrlKey || event.metaKey || event.shiftKey)) return
    event.preventDefault()
    navigateFromOverlay(onLeave, () => router.push(page))
  }
  return (
    <Link push asChild href={page}>
      <Pressable onPress={onLeave && leave} style={style}>
        {children}
      </Pressable>
    </Link>
  )
}

/** A player's name that links to their page. */
export function PlayerName({
  name,
  ...link
}: Omit<PlayerLinkProps, 'children'> & { name: string }) {
  return (
    <PlayerLink {...link}>
      <Text variant="bodyMedium" numberOfLines={1}>
        {name}
      </Text>
    </PlayerLink>
  )
}
