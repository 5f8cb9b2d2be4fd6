/*
 * Stacks the organiser's cards for one contest: details, invitations and activation, auction,
 * board closing and grading. The panel passes the contest to all of them without conditions, and
 * the cards after the details decide from `availableTools` whether they have anything to show. A
 * change of status therefore swaps the tools without any logic here.
 */
import type { EngagementDetail } from '@quorvex/api'
import { useActivateEngagement } from '@quorvex/exchange/engagements'
import { Button, Card, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { Failure } from '../Failure'
import { availableTools } from './availableTools'
import { ContestDetailsCard } from './ContestDetailsCard'
import { InviteSheet } from './InviteSheet'
import { AuctionCard, CloseBoardCard, GradingCard } from './toolCards'

/** The tools that only the contest's organiser sees. */
export function ManagePanel({ contest }: { contest: EngagementDetail }) {
  const { engagement } = contest
  // The key gives each contest its own details card. Without it, unsaved edits to one contest
  // would carry over when the panel switches to another.
  return (
    <VStack gap="lg">
      <ContestDetailsCard key={engagement.engagement_key} engagement={engagement} />
      <OrganizerCard contest={contest} />
      <AuctionCard contest={contest} />
      <CloseBoardCard contest={contest} />
      <GradingCard contest={contest} />
    </VStack>
  )
}

function OrganizerCard({ contest }: { contest: EngagementDetail }) {
  const { engagement_key, invite_code } = contest.engagement
  const offered = availableTools(contest)
  const activate = useActivateEngagement()
  const [isInviting, setIsInviting] = useState(false)
  // An invite code alone keeps the card visible, even when no tool is offered. The return has to
  // stay below the hooks, which must run on every render.
  if (!invite_code && !offered.invite && !offered.activate) return null
  // `InviteSheet` is rendered outside the `offered.invite` condition, so if the contest fills up
  // while the sheet is open and the card remains, the sheet can say why it closed.
  return (
    <Card title="Organizer" gap="md">
      {invite_code && (
        <VStack gap="xs">
          <Text variant="caption" color="textSecondary">
            Invite code
          </Text>
          <Text variant="h2" numeric selectable>
            {invite_code}
          </Text>
        </VStack>
      )}
      {offered.invite && (
        <Button
          title="Invite players"
          size="sm"
          style={{ alignSelf: 'flex-start' }}
          onPress={() => setIsInviting(true)}
        />
      )}
      {offered.activate && (
        <Button
          title="Activate"
          size="sm"
          style={{ alignSelf: 'flex-start' }}
          loading={activate.isPending}
          onPress={() => activate.mutate(engagement_key)}
        />
      )}
      <Failure error={activate.error} variant="caption" />
      <InviteSheet
        engagementKey={engagement_key}
        acceptsPlayers={offered.invite}
        visible={isInviting}
        onClose={() => setIsInviting(false)}
      />
    </Card>
  )
}
