/*
 * Shows the whole member list in a tall sheet. `AllMembersSheet` keeps `visible` for itself and
 * passes the other props on to `AllMembers`, which looks up the names and draws the rows.
 */
import type { GroupMember } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { Divider, Sheet, spacing } from '@quorvex/ui'
import { FlashList } from '@shopify/flash-list'
import { useWindowDimensions, View } from 'react-native'
import type { Viewer } from '../roles'
import { type Managed, MemberRow } from './MemberRow'

type AllMembersSheetProps = AllMembersProps & { visible: boolean }

/**
 * `onClose` serves twice: the sheet calls it, and each row gets it as `onLeave`.
 */
export function AllMembersSheet({ visible, ...list }: AllMembersSheetProps) {
  // Read with the hook, so the sheet is resized when the window changes. A window 800 high gives a
  // sheet of 704.
  const { height } = useWindowDimensions()
  return (
    <Sheet
      visible={visible}
      onClose={list.onClose}
      title="Members"
      size="tall"
      scrollable={false}
      // The list inside draws what fits, so it has to know how much that is.
      style={{ height: Math.round(height * 0.88) }}
    >
      <AllMembers {...list} />
    </Sheet>
  )
}

type AllMembersProps = {
  members: GroupMember[]
  viewer: Viewer
  onClose: () => void
  onManage: (managed: Managed) => void
}

/** Groups have thousands of members: only those near the screen are drawn. */
function AllMembers({ members, viewer, onClose, onManage }: AllMembersProps) {
  // The map is keyed by text, so ids go through `String` before a lookup. It is also the list's
  // `extraData`: `members` doesn't change when names arrive, and without it the visible rows could
  // stay nameless.
  const { byId } = usePlayerNames(members.map(({ player_id }) => player_id))
  return (
    <View style={{ flex: 1 }}>
      <FlashList
        data={members}
        keyExtractor={({ player_id }) => String(player_id)}
        renderItem={({ item }) => (
          <MemberRow
            member={item}
            player={byId.get(String(item.player_id))}
            viewer={viewer}
            onManage={onManage}
            onLeave={onClose}
          />
        )}
        extraData={byId}
        ItemSeparatorComponent={Divider}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: spacing.xl }}
      />
    </View>
  )
}
