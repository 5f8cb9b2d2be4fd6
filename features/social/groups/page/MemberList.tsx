/*
 * Lists a group's members in a card and opens a sheet for managing one of them. The card shows the
 * first rows and AllRows receives the complete list; rows in either place set the same managed
 * member, so one sheet serves both. The sheet is mounted only while the current list still
 * contains that member and the viewer may manage them.
 */
import type { Id } from '@quorvex/api'
import { handoffToSheet, RetryRow } from '@quorvex/frame'
import { usePlayerNames } from '@quorvex/frame/player'
import { Card, Divider, Skeleton, Text } from '@quorvex/ui'
import { Fragment, useState } from 'react'
import { useGroupMembers } from '../queries'
import { mayManage, type Viewer } from '../roles'
import { AllRows, MAX_ROWS_ON_PAGE } from './AllRows'
import { ManageMemberSheet } from './ManageMemberSheet'
import { type ManagedMember, MemberRow } from './MemberRow'

type MemberListProps = { groupId: Id; viewer: Viewer }

export function MemberList({ groupId, viewer }: MemberListProps) {
  const list = useGroupMembers(groupId)
  // The fallback keeps the code below simple while loading. The count in the header reads
  // list.data instead, so that an unknown number shows as a dash and not as 0.
  const members = list.data ?? []
  const first = members.slice(0, MAX_ROWS_ON_PAGE)
  // Looks up names only for the rows on the page. The rows in AllRows get their player from its
  // renderRow argument.
  const { byId } = usePlayerNames(first.map(({ player_id }) => player_id))
  const [isManaging, setIsManaging] = useState(false)
  // Keeps its value when the sheet closes, because the text is still visible during the animation.
  const [managed, setManaged] = useState<ManagedMember>()
  // Checked against the current list and not the captured member, so a removal or a role change
  // after a refetch takes effect here. With nobody managed yet, no id matches and the result is
  // false.
  const isStillManaged = members.some(
    member => member.player_id === managed?.member.player_id && mayManage(viewer, member),
  )
  // Sets the member along with the visibility, so the sheet never opens for the previously managed
  // one.
  const manage = (next: ManagedMember) => {
    setManaged(next)
    setIsManaging(true)
  }

  return (
    <Card
      title="Members"
      headerRight={
        <Text variant="caption" color="textSecondary" numeric>
          {list.data?.length ?? '—'}
        </Text>
      }
    >
      {list.isLoadingError && (
        <RetryRow message="Couldn't load the members." onRetry={list.refetch} />
      )}
      {list.isLoading && <Skeleton.List count={2} height={40} />}
      {first.map((member, index) => (
        <Fragment key={member.player_id}>
          {index > 0 && <Divider />}
          <MemberRow
            member={member}
            player={byId.get(String(member.player_id))}
            viewer={viewer}
            onManage={manage}
          />
        </Fragment>
      ))}
      <AllRows
        title="Members"
        rows={members}
        renderRow={(member, { player, close }) => (
          <MemberRow
            member={member}
            player={player}
            viewer={viewer}
            onLeave={close}
            onManage={next => {
              // The full list is closed before the managing sheet is handed over; rows in the card
              // call manage directly.
              close()
              handoffToSheet(() => manage(next))
            }}
          />
        )}
      />
      {/* Unmounted when the member can't be managed any more, which also closes its confirmation dialogs. */}
      {managed && isStillManaged && (
        <ManageMemberSheet
          groupId={groupId}
          managed={managed}
          isOwner={viewer.role === 'owner'}
          visible={isManaging}
          onClose={() => setIsManaging(false)}
        />
      )}
    </Card>
  )
}
