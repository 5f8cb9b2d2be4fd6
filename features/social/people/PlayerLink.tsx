import type { Id } from '@quorvex/api'
import { navigateFromOverlay } from '@quorvex/frame'
import { Text } from '@quorvex/ui'
import { Link, router } from 'expo-router'
import { Pressable } from 'react-native'

type PlayerLinkProps = {
  playerId: Id
  name: string
  /** Closes the sheet that the link stands in, before the page opens. */
  onLeave?: () => void
}

/** A player's name, which leads to their page. */
export function PlayerLink({ playerId, name, onLeave }: PlayerLinkProps) {
  const page = { pathname: '/player/[id]', params: { id: String(playerId) } } as const
  const text = (
    <Text variant="bodyMedium" numberOfLines={1}>
      {name}
    </Text>
  )
  if (onLeave) {
    return (
      <Pressable role="link" onPress={() => navigateFromOverlay(onLeave, () => router.push(page))}>
        {text}
      </Pressable>
    )
  }
  return (
    <Link push href={page}>
      {text}
    </Link>
  )
}
