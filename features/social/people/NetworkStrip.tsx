/*
 * Shows a small strip of overlapping avatars and a sentence about the followed players who traded
 * on an anchor. The query supplies the total and some actors; the names come from a second lookup.
 */
import type { AnchorType } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { Avatar, Card, HStack, Text } from '@quorvex/ui'
import { useNetworkOnAnchor } from './queries'
import { actorsText, MAX_NAMED } from './texts'

type NetworkStripProps = { anchorType: AnchorType; anchorKey: string; verb?: string }

/** Names the players who traded here and whom the viewer follows. */
export function NetworkStrip({ anchorType, anchorKey, verb = 'traded this' }: NetworkStripProps) {
  // The defaults make a loading or failed query look like a total of 0, so the strip stays hidden.
  const { total = 0, actors = [] } = useNetworkOnAnchor(anchorType, anchorKey).data ?? {}
  // Only these few are looked up. The sentence still gets the full total, and skips names that
  // haven't loaded.
  const named = actors.slice(0, MAX_NAMED).map(({ player_id }) => String(player_id))
  const { byId, identity } = usePlayerNames(named)
  if (total === 0) return null
  return (
    <Card tone="sunken" padding="md">
      <HStack gap="sm">
        <HStack gap="none">
          {named.map((id, index) => (
            <Avatar
              key={id}
              uri={identity(id).avatarUrl}
              name={identity(id).name}
              size={24}
              style={index > 0 && { marginLeft: -8 }}
            />
          ))}
        </HStack>
        <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
          {`${actorsText(
            total,
            named.flatMap(id => byId.get(id)?.name ?? []),
          )} ${verb}`}
        </Text>
      </HStack>
    </Card>
  )
}
