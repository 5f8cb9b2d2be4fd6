import type { Id } from '@quorvex/api'
import { Text } from '@quorvex/ui'
import { Link } from 'expo-router'

type PlayerLinkProps = { playerId: Id; name: string }

/** A player's name, which leads to their page. */
export function PlayerLink({ playerId, name }: PlayerLinkProps) {
  return (
    <Link push href={{ pathname: '/player/[id]', params: { id: String(playerId) } }}>
      <Text variant="bodyMedium" numberOfLines={1}>
        {name}
      </Text>
    </Link>
  )
}
