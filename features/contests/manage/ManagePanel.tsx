import type { EngagementDetail, EngagementRecord } from '@quorvex/api'
import { useActivateEngagement } from '@quorvex/exchange/engagements'
import { Button, Card, HStack, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { Failure } from '../Failure'
import { kindOf } from '../play/kinds'
import { ContestDetailsCard } from './ContestDetailsCard'
import { InviteSheet } from './InviteSheet'

/** What the organiser alone can do. */
export function ManagePanel({ contest }: { contest: EngagementDetail }) {
  const { engagement } = contest
  const { engagement_type } = engagement
  const tools = kindOf(engagement_type)?.tools ?? []
  return (
    <VStack gap="lg">
      <ContestDetailsCard key={engagement.engagement_key} engagement={engagement} />
      <Organizer engagement={engagement} />
      {tools.map((Tool, index) => (
        <Tool key={index} contest={contest} />
      ))}
    </VStack>
  )
}

function Organizer({ engagement }: { engagement: EngagementRecord }) {
  const { engagement_key, invite_code, status } = engagement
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
        <Button title="Invite players" size="sm" onPress={() => setIsInviting(true)} />
        {status === 'draft' && (
          <Button
            title="Activate"
            size="sm"
            loading={activate.isPending}
            onPress={() => activate.mutate(engagement_key)}
          />
        )}
      </HStack>
      <Failure error={activate.error} variant="caption" />
      <InviteSheet
        engagementKey={engagement_key}
        visible={isInviting}
        onClose={() => setIsInviting(false)}
      />
    </Card>
  )
}
