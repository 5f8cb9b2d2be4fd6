import type { EngagementDetail, EngagementRecord } from '@quorvex/api'
import {
  closingOf,
  isFull,
  takesEntries,
  useActivateEngagement,
} from '@quorvex/exchange/engagements'
import { hasPassed, useNow } from '@quorvex/frame/dates'
import { Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { kindOf } from '../play/kinds'
import { ContestDetailsCard } from './ContestDetailsCard'
import { Failure } from './Failure'
import { InviteSheet } from './InviteSheet'

/** What the organiser alone can do. */
export function ManagePanel({ contest }: { contest: EngagementDetail }) {
  const { engagement } = contest
  const { engagement_type } = engagement
  const tools = kindOf(engagement_type)?.tools ?? []
  return (
    <VStack gap="lg">
      <ContestDetailsCard engagement={engagement} />
      <Organizer engagement={engagement} />
      {tools.map((Tool, index) => (
        <Tool key={index} contest={contest} />
      ))}
    </VStack>
  )
}

function Organizer({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key, invite_code, status } = engagement
  const now = useNow(closingOf(engagement))
  const isDraft = status === 'draft'
  const isTooLate = isDraft && hasPassed(closingOf(engagement), now)
  const activate = useActivateEngagement()
  const [isInviting, setIsInviting] = useState(false)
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
      <HStack gap="sm">
        {/* Nobody else can see a draft. */}
        {takesEntries(engagement, now) && !isFull(engagement) && (
          <Button title="Invite players" size="sm" onPress={() => setIsInviting(true)} />
        )}
        {isDraft && !isTooLate && (
          <Button
            title="Activate"
            size="sm"
            loading={activate.isPending}
            onPress={() => activate.mutate(engagement_key)}
          />
        )}
      </HStack>
      {takesEntries(engagement, now) && isFull(engagement) && (
        <Text variant="caption" color="textSecondary">
          This contest is full.
        </Text>
      )}
      {isTooLate && (
        <Text variant="caption" color="textSecondary">
          Its time to take entries is over, so this contest can’t open any more. Nobody else has
          seen it.
        </Text>
      )}
      <Failure error={activate.error} />
      <InviteSheet
        engagementKey={engagement_key}
        visible={isInviting}
        onClose={() => setIsInviting(false)}
      />
    </Card>
  )
}
