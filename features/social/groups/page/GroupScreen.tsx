/*
 * Shows the group named by the route and chooses between a skeleton, the full page, a load error
 * and a notice for people outside the group. One group query feeds both the header and the page
 * below it, and the viewer's role decides which actions and cards appear. Leaving starts in a card
 * at the end of the page, passes a confirmation and runs a mutation held by the screen, which then
 * goes to the list of groups. The header owns the invite and settings sheets.
 */
import type { SocialGroup } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { replaceFinishedPage, SubpageHeader, useConfirm } from '@quorvex/frame'
import { isNotFound, usePullToRefresh } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import {
  Button,
  Card,
  ContentContainer,
  EmptyState,
  Grid,
  HStack,
  Skeleton,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { Stack, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { RefreshControl, ScrollView } from 'react-native'
import { InviteSheet } from '../joining/InviteSheet'
import { useGroup, useLeaveGroup, useRefreshGroup } from '../queries'
import { isLeader } from '../roles'
import { ContestsCard } from './ContestsCard'
import { GroupSettingsSheet } from './GroupSettingsSheet'
import { MemberList } from './MemberList'
import { GroupStandings } from './Standings'

const toGroups = () => replaceFinishedPage('/groups')

/** The page of one group, with its standings, contests and members. */
export function GroupScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  // Tested next to isLoading because a pending query that isn't fetching has isLoading false.
  // Without it, the notice for outsiders could appear before the session is ready.
  const { ready } = useApi()
  const group = useGroup(id)
  const isGone = isNotFound(group.error)
  // A failed refetch leaves the last data in place, so a group that is no longer found has to be
  // dropped here. The header then falls back to "Group" and the body to the notice. After other
  // failed refetches the old page stays up.
  const shown = isGone ? undefined : group.data
  const { refreshing, onRefresh } = usePullToRefresh(useRefreshGroup(id))
  const paddingBottom = useScrollBottomPadding()
  // Called here and not next to its button, which is unmounted as soon as the player has left.
  const leave = useLeaveGroup(id)
  // Navigates only on success; after a failure the player stays on the page and can press the
  // button again.
  const leaveGroup = () => leave.mutate(undefined, { onSuccess: toGroups })
  return (
    <ScrollView refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}>
      <ContentContainer width="wide" style={{ paddingBottom }}>
        {group.isLoading || !ready ? (
          <GroupSkeleton />
        ) : (
          <>
            <GroupHeader group={shown} />
            {shown?.viewer_role ? (
              <GroupPage group={shown} onLeave={leaveGroup} isLeaving={leave.isPending} />
            ) : group.isLoadingError && !isGone ? (
              <EmptyState title="Couldn't load this group" onRetry={group.refetch} />
            ) : (
              <EmptyState
                icon="lock"
                title="You are not in this group"
                description="Ask someone in it for the invite link, or the code."
              />
            )}
          </>
        )}
      </ContentContainer>
    </ScrollView>
  )
}

function GroupHeader({ group }: { group?: SocialGroup }) {
  const { isMobile } = useBreakpoint()
  // One value for both sheets, so they can't be open together; undefined means that neither is.
  const [sheet, setSheet] = useState<'invite' | 'settings'>()
  const close = () => setSheet(undefined)
  const title = group?.name || 'Group'
  const role = group?.viewer_role
  // Without a code there is no Invite button, and an invite sheet that is already open is hidden.
  const inviteCode = group?.invite_code
  // Empty for someone without a role. A plain member gets at most the Invite button, and leaders
  // get Settings too.
  const actions = role && (
    <HStack gap="sm">
      {inviteCode && <Button title="Invite" variant="save" onPress={() => setSheet('invite')} />}
      {isLeader(role) && (
        <Button title="Settings" variant="secondary" onPress={() => setSheet('settings')} />
      )}
    </HStack>
  )
  return (
    <>
      <Stack.Screen options={{ title }} />
      <SubpageHeader
        home="/groups"
        title={title}
        subtitle={group?.description || undefined}
        // On a phone, a long name needs the full width, so the buttons go below it.
        actions={isMobile ? undefined : actions}
        filters={isMobile ? actions : undefined}
      />
      <InviteSheet
        visible={sheet === 'invite' && Boolean(inviteCode)}
        onClose={close}
        groupName={title}
        inviteCode={inviteCode ?? ''}
      />
      {group && (
        <GroupSettingsSheet
          // Stays open when the player loses the admin role, so that what they have typed isn't lost.
          visible={sheet === 'settings'}
          onClose={close}
          group={group}
          isOwner={role === 'owner'}
        />
      )}
    </>
  )
}

function GroupSkeleton() {
  return (
    <VStack gap="lg" paddingY="xl">
      <Skeleton.Box height={40} />
      <Skeleton.Box height={140} />
    </VStack>
  )
}

/**
 * The leaving props are passed through untouched to LeaveCard, which is shown to everyone in the
 * group but the owner.
 */
function GroupPage({ group, ...leaving }: LeaveCardProps) {
  // Only an explicit false turns the standings off, so a group without the field counts as having
  // them on. The settings sheet reads the field in the same way.
  const { group_id, viewer_role, standings_enabled } = group
  const { playerId = '' } = useApi()
  return (
    <Grid min={420} maxColumns={2}>
      <VStack gap="lg">
        <GroupStandings groupId={group_id} isOn={standings_enabled !== false} />
        <ContestsCard groupId={group_id} canAdd={isLeader(viewer_role)} />
      </VStack>
      <VStack gap="lg">
        <MemberList groupId={group_id} viewer={{ role: viewer_role, playerId }} />
        {viewer_role !== 'owner' && <LeaveCard group={group} {...leaving} />}
      </VStack>
    </Grid>
  )
}

/**
 * Also the props of GroupPage, which splits off the group and forwards the rest.
 */
type LeaveCardProps = { group: SocialGroup; onLeave: () => void; isLeaving: boolean }

function LeaveCard({ group, onLeave, isLeaving }: LeaveCardProps) {
  const confirm = useConfirm()
  // Declining the dialog changes nothing. The mutation's pending state comes back as isLeaving and
  // disables the button, so a second request can't be started meanwhile.
  const askToLeave = async () => {
    const isSure = await confirm({
      title: `Leave ${group.name}?`,
      message:
        'You will stop seeing its contests and standings. You can rejoin with the invite code.',
      confirmLabel: 'Leave',
      destructive: true,
    })
    if (isSure) onLeave()
  }
  return (
    <Card tone="sunken">
      <Button
        title="Leave group"
        variant="secondary"
        disabled={isLeaving}
        onPress={() => void askToLeave()}
      />
    </Card>
  )
}
