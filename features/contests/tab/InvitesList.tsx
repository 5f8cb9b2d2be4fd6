import { type EngagementInvite, type EngagementRecord, toSingleLine } from '@quorvex/api'
import { isFull, typeIdentity, typeLabel, useRespondToInvite } from '@quorvex/exchange/engagements'
import {
  Badge,
  Button,
  Card,
  Chip,
  EmptyState,
  Grid,
  HStack,
  Text,
  usePressCover,
} from '@quorvex/ui'
import { contestKindOf } from '../play/kinds'
import { EngagementListSkeleton, type ListQuery, ListUnavailable } from './EngagementListStatus'

type InvitesListProps = {
  invites: ListQuery<EngagementInvite>
  onOpen: (engagement: EngagementRecord) => void
}

export function InvitesList({ invites, onOpen }: InvitesListProps) {
  const respond = useRespondToInvite()
  if (invites.isLoadingError) return <ListUnavailable onRetry={() => void invites.refetch()} />
  if (invites.isPending) return <EngagementListSkeleton count={2} />
  if (!invites.data?.length) {
    return (
      <EmptyState
        icon="mail"
        title="No invitations"
        description="When someone invites you to a contest, it shows up here."
      />
    )
  }
  const ids = invites.data.map(({ engagement_invite_id }) => engagement_invite_id)
  return (
    <Grid min={340}>
      {invites.data.map((invite, index) => (
        <Invite
          key={invite.engagement_invite_id}
          invite={invite}
          idsBefore={ids.slice(0, index).join()}
          isResponding={respond.isPending}
          onRespond={action =>
            respond.mutate({
              id: invite.engagement_invite_id,
              action,
              engagement_key: invite.engagement?.engagement_key,
            })
          }
          onOpen={onOpen}
        />
      ))}
    </Grid>
  )
}

type InviteProps = {
  invite: EngagementInvite
  /** The invitations before this one. If one of them disappears, this one moves. */
  idsBefore: string
  /** Whether the response to this or any other invitation is being sent. */
  isResponding: boolean
  onRespond: (action: 'accept' | 'decline') => void
  onOpen: (engagement: EngagementRecord) => void
}

/** Accepting may join and pay, so it isn't offered for contests that this version can't show. */
function canAccept({ engagement, engagement_type }: EngagementInvite): boolean {
  const type = engagement_type ?? engagement?.engagement_type ?? ''
  return contestKindOf(type) !== undefined && !(engagement && isFull(engagement))
}

function Invite({ invite, idsBefore, isResponding, onRespond, onOpen }: InviteProps) {
  const { engagement_invite_id, engagement, message } = invite
  const type = invite.engagement_type ?? engagement?.engagement_type ?? ''
  const isAcceptable = canAccept(invite)
  // "Decline" can't be undone. It takes the place of "Accept" when the contest is full.
  const { pressCover } = usePressCover(`${idsBefore} ${isAcceptable}`)
  return (
    <Card gap="md" style={{ flexGrow: 1 }} testID="invitation">
      <HStack justify="space-between">
        <Chip label={typeLabel(type)} category={typeIdentity(type).category} size="sm" />
        <Badge label="Invited" tone="info" />
      </HStack>
      <Text variant="h3" numberOfLines={2}>
        {engagement?.title ?? 'Contest invitation'}
      </Text>
      {message && <Text color="textSecondary">{`“${toSingleLine(message)}”`}</Text>}
      <HStack gap="sm">
        {isAcceptable && (
          <Button
            title="Accept"
            size="sm"
            loading={isResponding}
            onPress={() => onRespond('accept')}
            testID={`invite-accept-${engagement_invite_id}`}
          />
        )}
        <Button title="Decline" size="sm" variant="ghost" onPress={() => onRespond('decline')} />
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
      {pressCover}
    </Card>
  )
}
