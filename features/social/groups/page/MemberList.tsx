import type { Id } from '@quorvex/api'
import { handoffToSheet, RetryRow } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { Card, Divider, Skeleton, spacing, Text } from '@quorvex/ui'
import { Fragment, useState } from 'react'
import { Pressable } from 'react-native'
import { useGroupMembers } from '../queries'
import type { Viewer } from '../roles'
import { AllMembersSheet } from './AllMembersSheet'
import { ManageMemberSheet } from './ManageMemberSheet'
import { type Managed, MemberRow } from './MemberRow'

/** More would bury what stands below them: all of a large group are in a sheet of their own. */
const SHOWN_AT_ONCE = 25

type MemberListProps = { groupId: Id; viewer: Viewer }

export function MemberList({ groupId, viewer }: MemberListProps) {
  const list = useGroupMembers(groupId)
  const members = list.data ?? []
  const first = members.slice(0, SHOWN_AT_ONCE)
  const { byId } = usePlayerNames(first.map(({ player_id }) => player_id))
  const [sheet, setSheet] = useState<'all' | 'manage'>()
  // Outlives its sheet, which keeps its words while it closes.
  const [managed, setManaged] = useState<Managed>()
  const close = () => setSheet(undefined)
  const manage = (next: Managed) => {
    setManaged(next)
    setSheet('manage')
  }

  return (
    <Card
      title="Members"
      headerRight={
        <Text variant="caption" color="textSecondary" numeric>
          {list.isLoadingError ? '—' : members.length}
        </Text>
      }
    >
      {list.isLoadingError && (
        <RetryRow message="We couldn’t load the members." onRetry={list.refetch} />
      )}
      {list.isLoading && <Skeleton.List count={2} height={40} />}
      {first.map((member, place) => (
        <Fragment key={member.player_id}>
          {place > 0 && <Divider />}
          <MemberRow
            member={member}
            player={byId.get(String(member.player_id))}
            viewer={viewer}
            onManage={manage}
          />
        </Fragment>
      ))}
      {members.length > first.length && (
        <Pressable role="button" onPress={() => setSheet('all')} style={{ paddingTop: spacing.md }}>
          <Text variant="bodyMedium" color="link" align="center">
            {`Show all ${members.length}`}
          </Text>
        </Pressable>
      )}
      <AllMembersSheet
        members={members}
        viewer={viewer}
        visible={sheet === 'all'}
        onClose={close}
        onManage={next => {
          close()
          handoffToSheet(() => manage(next))
        }}
      />
      {managed && (
        <ManageMemberSheet
          groupId={groupId}
          managed={managed}
          isOwner={viewer.role === 'owner'}
          visible={sheet === 'manage'}
          onClose={close}
        />
      )}
    </Card>
  )
}
