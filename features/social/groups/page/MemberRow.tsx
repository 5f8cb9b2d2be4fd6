/*
 * Draws one member with avatar, name, role badge and, if the viewer may manage them, a settings
 * button. It keeps no state: a press passes the member and a name for display to the parent, which
 * decides how to open the sheet.
 */
import type { GroupMember } from '@quorvex/api'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Avatar, Badge, HStack, Icon } from '@quorvex/ui'
import { View } from 'react-native'
import { PlayerName } from '../../people/PlayerLink'
import { mayManage, roleLabel, type Viewer } from '../roles'

/**
 * Captured at the press. The name ends up in sentences such as "Remove this player?", which is why
 * its fallback differs from the one in the row.
 */
export type ManagedMember = { member: GroupMember; name: string }

type MemberRowProps = {
  member: GroupMember
  player: PlayerIdentity | undefined
  viewer: Viewer
  onManage: (managed: ManagedMember) => void
  /** Closes the sheet that contains the row, before the player's page opens. */
  onLeave?: () => void
}

export function MemberRow({ member, player, viewer, onManage, onLeave }: MemberRowProps) {
  const playerId = String(member.player_id)
  const name = player?.name ?? 'Player'
  // The viewer's id is a string, so the member's id is converted first; comparing them unconverted
  // would miss a numeric id.
  const isOwn = playerId === viewer.playerId
  const role = roleLabel(member.role)
  return (
    <HStack style={{ minHeight: 52 }}>
      <Avatar uri={player?.avatarUrl} name={name} size={32} />
      <View style={{ flex: 1, alignItems: 'flex-start' }}>
        <PlayerName
          playerId={playerId}
          name={isOwn ? `${name} (you)` : name}
          onLeave={onLeave}
          style={{ maxWidth: '100%' }}
        />
      </View>
      {role && <Badge label={role} tone="info" />}
      {mayManage(viewer, member) && (
        <Icon.Button
          icon="settings"
          size={20}
          color="textSecondary"
          label={`Manage ${player?.name ?? 'member'}`}
          reach={12}
          onPress={() => onManage({ member, name: player?.name ?? 'this player' })}
        />
      )}
    </HStack>
  )
}
