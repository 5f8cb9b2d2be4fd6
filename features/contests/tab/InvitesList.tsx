import type { EngagementInvite, EngagementRecord } from '@quorvex/api'
import { isFull, typeIdentity, typeLabel, useRespondToInvite } from '@quorvex/exchange/engagements'
import { Badge, Button, Card, Chip, EmptyState, Grid, HStack, StillRows, Text } from '@quorvex/ui'
import { EngagementListSkeleton, type ListRead, ListUnavailable } from './EngagementList'

type InvitesListProps = {
  invites: ListRead<EngagementInvite>
  onOpen: (engagement: EngagementRecord) => void
}

export function InvitesList({ invites, onOpen }: InvitesListProps) {
  const respond = useRespondToInvite()
  const answer = (invite: EngagementInvite, action: 'accept' | 'decline') => {
    const { engagement_invite_id: id, engagement } = invite
    const reply = { id, action, engagement_key: engagement?.engagement_key }
    respond.mutate(reply, {
      onSuccess: ({ isToJoin }) => {
        if (isToJoin && engagement) onOpen(engagement)
      },
    })
  }
  if (invites.isLoadingError) return <ListUnavailable onRetry={() => void invites.refetch()} />
  if (invites.isPending) return <EngagementListSkeleton />
  if (!invites.data?.length) {
    return (
      <EmptyState
        icon="mail"
        title="No invitations"
        description="When someone invites you to a contest, it shows up here."
      />
    )
  }
  return (
    <StillRows ids={invites.data.map(({ engagement_invite_id }) => engagement_invite_id)}>
      <Grid min={340}>
        {invites.data.map(invite => (
          <Invite
            key={invite.engagement_invite_id}
            invite={invite}
            isBusy={respond.isPending}
            isAnswering={respond.isPending && respond.variables.id === invite.engagement_invite_id}
            onRespond={action => answer(invite, action)}
            onOpen={onOpen}
          />
        ))}
      </Grid>
    </StillRows>
  )
}

type InviteProps = {
  invite: EngagementInvite
  /** An invitation is being answered, this one or another. */
  isBusy: boolean
  isAnswering: boolean
  onRespond: (action: 'accept' | 'decline') => void
  onOpen: (engagement: EngagementRecord) => void
}

function Invite({ invite, isBusy, isAnswering, onRespond, onOpen }: InviteProps) {
  const { engagement_invite_id, engagement, message } = invite
  const type = invite.engagement_type ?? engagement?.engagement_type ?? ''
  // A place may come free again.
  const hasNoPlace =
    engagement !== undefined && engagement.my_entry?.status !== 'active' && isFull(engagement)
  return (
    <Card gap="md" style={{ flexGrow: 1 }} testID="invitation">
      <HStack justify="space-between">
        <Chip label={typeLabel(type)} category={typeIdentity(type).category} size="sm" />
        <Badge label="Invited" tone="info" />
      </HStack>
      <Text variant="h3" numberOfLines={2}>
        {engagement?.title ?? 'Contest invitation'}
      </Text>
      {message && <Text color="textSecondary">{`“${message}”`}</Text>}
      {hasNoPlace && !isAnswering && (
        <Text variant="caption" color="textSecondary">
          This contest is full.
        </Text>
      )}
      <HStack gap="sm">
        <Button
          title="Accept"
          size="sm"
          loading={isAnswering}
          disabled={isBusy || hasNoPlace}
          onPress={() => onRespond('accept')}
          testID={`invite-accept-${engagement_invite_id}`}
        />
        <Button
          title="Decline"
          size="sm"
          variant="ghost"
          disabled={isBusy}
          onPress={() => onRespond('decline')}
        />
        {engagement && (
          <Button
            title="View"
            size="sm"
            variant="outline"
            onPress={() => onOpen(engagement)}
            style={{ marginLeft: 'auto' }}
          />
        )}
      </HStack>
    </Card>
  )
}
