/*
 * Lists the player's invitations and sends the answers to them. InvitesList deals with failure,
 * loading and emptiness, and Invites takes over once there is something to show: it owns the one
 * request for responses and keeps the order of the cards steady. Invite draws a single card and
 * reports presses upwards without sending anything itself.
 */
import { type EngagementInvite, type EngagementRecord, toSingleLine } from '@quorvex/api'
import { isFull, typeIdentity, typeLabel, useRespondToInvite } from '@quorvex/exchange/engagements'
import { useStableList } from '@quorvex/frame'
import { Badge, Button, Card, Chip, EmptyState, Grid, HStack, Text } from '@quorvex/ui'
import { useNavigation } from 'expo-router'
import { contestKindOf } from '../play/kinds'
import { EngagementListSkeleton, type ListQuery, ListUnavailable } from './EngagementListStatus'

type InvitesListProps = {
  invites: ListQuery<EngagementInvite>
  onOpen: (engagement: EngagementRecord) => void
}

/**
 * Has to test the states in this order: only after the first two is missing or empty data known to
 * mean that there are no invitations.
 */
export function InvitesList({ invites, onOpen }: InvitesListProps) {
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
  // A separate component, because its hooks couldn't follow the early returns above, and because
  // its list then starts from loaded data.
  return <Invites invites={invites.data} onOpen={onOpen} />
}

/** `isGone` marks an invitation that was answered or withdrawn while the list was open. */
type ShownInvite = EngagementInvite & { isGone?: true }

type InvitesProps = { invites: EngagementInvite[]; onOpen: (engagement: EngagementRecord) => void }

function Invites({ invites, onOpen }: InvitesProps) {
  // One mutation serves every card, so isPending is true for all of them while a single answer is
  // being sent.
  const respond = useRespondToInvite()
  // Needed for its blur event, which is passed on as the moment when the screen is left. A gone
  // invitation is kept as a copy with isGone set, under the same id, so its card keeps its key.
  const navigation = useNavigation()
  // "Decline" can't be undone, so no invitation may take the place of one that is gone.
  const shown = useStableList<ShownInvite>(
    invites,
    ({ engagement_invite_id }) => String(engagement_invite_id),
    invite => ({ ...invite, isGone: true }),
    listener => navigation.addListener('blur', listener),
  )
  // Each answer carries the contest's key besides the invitation's id. The key is undefined when
  // the invitation came without its contest.
  return (
    <Grid min={340}>
      {shown.map(invite => (
        <Invite
          key={invite.engagement_invite_id}
          invite={invite}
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
  invite: ShownInvite
  /** Whether the response to this or any other invitation is being sent. */
  isResponding: boolean
  /**
   * Called with the action alone. Invites adds which invitation it is for.
   */
  onRespond: (action: 'accept' | 'decline') => void
  onOpen: (engagement: EngagementRecord) => void
}

/**
 * A gone invitation loses all its buttons for one disabled label, while the rest of the card stays
 * readable. An invitation without its contest gets a general title and no "View", and "Accept" is
 * then not blocked by a full contest, since that can't be known.
 */
function Invite({ invite, isResponding, onRespond, onOpen }: InviteProps) {
  const { engagement_invite_id, engagement, message, isGone } = invite
  // The invitation's own type comes first, then that of its contest. The empty string only keeps
  // the value a string for the helpers below.
  const type = invite.engagement_type ?? engagement?.engagement_type ?? ''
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
      {isGone ? (
        <Button title="Not open any more" size="sm" variant="outline" disabled />
      ) : (
        <HStack gap="sm">
          {/* Accepting may join and pay, so it isn't offered for contests that this version can't show. */}
          {contestKindOf(type) && (
            <Button
              title="Accept"
              size="sm"
              loading={isResponding}
              disabled={engagement && isFull(engagement)}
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
      )}
    </Card>
  )
}
