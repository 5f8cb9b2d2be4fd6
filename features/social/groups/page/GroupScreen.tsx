import type { SocialGroup } from '@quorvex/api'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { PageTop, signInFor, useConfirm, useSideAnswer } from '@quorvex/frame'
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
import { router, Stack, useLocalSearchParams } from 'expo-router'
import { useState } from 'react'
import { RefreshControl, ScrollView } from 'react-native'
import { InPlace } from '../../challenges/places'
import { InviteSheet } from '../joining/InviteSheet'
import {
  useGroup,
  useGroupEngagements,
  useGroupStandings,
  useLeaveGroup,
  useRefreshGroup,
} from '../queries'
import { isLeader } from '../roles'
import { ContestsCard } from './ContestsCard'
import { GroupSettingsSheet } from './GroupSettingsSheet'
import { MemberList } from './MemberList'
import { GroupStandings } from './Standings'

const toGroups = () => router.dismissTo('/groups')

/** One group: how its members stand, what is run for it and who is in it. */
export function GroupScreen() {
  const { id } = useLocalSearchParams<{ id: string }>()
  const group = useGroup(id)
  const { refreshing, onRefresh } = usePullToRefresh(useRefreshGroup(id))
  const paddingBottom = useScrollBottomPadding()
  // Sent from here: its button is gone once the page hears that the player has left.
  const leave = useLeaveGroup(id)
  const leaveForGood = () => leave.mutate(undefined, { onSuccess: toGroups })
  return (
    <ScrollView refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}>
      <ContentContainer width="wide" style={{ paddingBottom }}>
        {group.isLoadingError && !isNotFound(group.error) ? (
          <>
            <GroupHeader />
            <EmptyState title="Couldn't load this group" onRetry={group.refetch} />
          </>
        ) : group.isPending && !group.isLoadingError ? (
          <Awaited />
        ) : group.data && isNotFound(group.error) ? (
          <>
            <GroupHeader />
            <EmptyState
              title="This group is no longer here"
              description="It was deleted while you were looking at it."
              actionLabel="Your groups"
              onAction={toGroups}
            />
          </>
        ) : (
          <>
            <GroupHeader group={group.data} />
            {group.data?.viewer_role ? (
              <GroupPage group={group.data} onLeave={leaveForGood} isLeaving={leave.isPending} />
            ) : (
              <Closed id={id} inviteCode={group.data?.invite_code} />
            )}
          </>
        )}
      </ContentContainer>
    </ScrollView>
  )
}

function GroupHeader({ group }: { group?: SocialGroup }) {
  const { isMobile } = useBreakpoint()
  const [sheet, setSheet] = useState<'invite' | 'settings'>()
  const close = () => setSheet(undefined)
  const title = group?.name || 'Group'
  const role = group?.viewer_role
  const inviteCode = group?.invite_code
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
      <PageTop
        home="/groups"
        title={title}
        subtitle={group?.description || undefined}
        // A long name needs a phone's whole width.
        actions={isMobile ? undefined : actions}
        filters={isMobile ? actions : undefined}
      />
      <InviteSheet
        // Whoever is removed meanwhile, or is no admin any more, finds them closed.
        visible={sheet === 'invite' && Boolean(inviteCode)}
        onClose={close}
        groupName={title}
        inviteCode={inviteCode ?? ''}
      />
      {group && (
        <GroupSettingsSheet
          visible={sheet === 'settings' && isLeader(role)}
          onClose={close}
          group={group}
          isOwner={role === 'owner'}
        />
      )}
    </>
  )
}

function Awaited() {
  return (
    <VStack gap="lg" paddingY="xl">
      <Skeleton.Box height={40} />
      <Skeleton.Box height={140} />
    </VStack>
  )
}

function GroupPage({ group, ...leaving }: LeaveCardProps) {
  const { group_id, viewer_role, standings_enabled } = group
  const { playerId = '' } = useApi()
  const hasStandings = standings_enabled !== false
  // Both lists may be long: what follows them is drawn where it will stay.
  const standings = useSideAnswer(useGroupStandings(group_id, hasStandings))
  const contests = useSideAnswer(useGroupEngagements(group_id))
  const isAwaited = standings === 'awaited' || contests === 'awaited'
  // Standings may be switched on while the page stands: it stays.
  const [isShown, setIsShown] = useState(!isAwaited)
  if (!isShown && isAwaited) return <Awaited />
  if (!isShown) setIsShown(true)
  return (
    <Grid min={420} maxColumns={2}>
      <VStack gap="lg">
        <InPlace
          sections={[
            [standings, <GroupStandings key="standings" groupId={group_id} isOn={hasStandings} />],
            [
              contests,
              <ContestsCard key="contests" groupId={group_id} canAdd={isLeader(viewer_role)} />,
            ],
          ]}
        />
      </VStack>
      <VStack gap="lg">
        <MemberList groupId={group_id} viewer={{ role: viewer_role, playerId }} />
        {viewer_role !== 'owner' && <LeaveCard group={group} {...leaving} />}
      </VStack>
    </Grid>
  )
}

type LeaveCardProps = { group: SocialGroup; onLeave: () => void; isLeaving: boolean }

function LeaveCard({ group, onLeave, isLeaving }: LeaveCardProps) {
  const confirm = useConfirm()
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

type ClosedProps = {
  id: string
  /** Told to strangers only where anybody may join. */
  inviteCode: string | null | undefined
}

/** What strangers see. A visitor may be a member who has yet to sign in. */
function Closed({ id, inviteCode }: ClosedProps) {
  const { authenticated } = useApi()
  if (inviteCode) {
    return (
      <EmptyState
        icon="users"
        title="You are not in this group"
        description="It is open to everybody."
        actionLabel="Join"
        onAction={() => router.replace({ pathname: '/join/[code]', params: { code: inviteCode } })}
      />
    )
  }
  return (
    <EmptyState
      icon="lock"
      title={authenticated ? 'You are not in this group' : 'Sign in to see this group'}
      description={
        authenticated
          ? 'Ask someone in it for the invite link, or the code.'
          : 'Only its members can see what’s inside.'
      }
      actionLabel={authenticated ? 'Your groups' : 'Sign in'}
      onAction={() => (authenticated ? toGroups() : signInFor(`/groups/${id}`))}
    />
  )
}
