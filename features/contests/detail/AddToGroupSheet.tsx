import type { SocialGroup } from '@quorvex/api'
import { counted } from '@quorvex/exchange/engagements'
import { useAttachEngagement, useGroupEngagements, useMyGroups } from '@quorvex/features/social'
import { navigateFromOverlay } from '@quorvex/frame'
import {
  Badge,
  Divider,
  EmptyState,
  HStack,
  Icon,
  Sheet,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { Fragment } from 'react'
import { Pressable } from 'react-native'

type AddToGroupSheetProps = { engagementKey: string; visible: boolean; onClose: () => void }

export function AddToGroupSheet({ engagementKey, visible, onClose }: AddToGroupSheetProps) {
  return (
    <Sheet visible={visible} onClose={onClose} title="Add to a group">
      <VStack gap="md">
        <Text variant="caption" color="textSecondary">
          The group sees this contest on its page, and its result joins the group's standings once
          it settles.
        </Text>
        <Groups engagementKey={engagementKey} onClose={onClose} />
      </VStack>
    </Sheet>
  )
}

type GroupsProps = Omit<AddToGroupSheetProps, 'visible'>

function Groups({ engagementKey, onClose }: GroupsProps) {
  const groups = useMyGroups()
  if (groups.isLoadingError) {
    return <EmptyState title="Couldn't load your groups" onRetry={groups.refetch} />
  }
  if (groups.isPending) return <Skeleton.List count={2} height={44} />
  if (groups.data.length === 0) {
    return (
      <EmptyState
        icon="users"
        title="You are not in any groups"
        description="Make a group for your party or group chat, and the contests you run for it keep a shared record."
        actionLabel="Go to groups"
        onAction={() => navigateFromOverlay(onClose, () => router.push('/groups'))}
      />
    )
  }
  return (
    <VStack gap="none">
      {groups.data.map((group, place) => (
        <Fragment key={group.group_id}>
          {place > 0 && <Divider />}
          <GroupRow group={group} engagementKey={engagementKey} onAttached={onClose} />
        </Fragment>
      ))}
    </VStack>
  )
}

type GroupRowProps = { group: SocialGroup; engagementKey: string; onAttached: () => void }

function GroupRow({ group, engagementKey, onAttached }: GroupRowProps) {
  const { group_id, name, member_count = 0 } = group
  const attached = useGroupEngagements(group_id)
  const attach = useAttachEngagement(group_id)
  const isAdded = attached.data?.some(row => row.engagement_key === engagementKey) ?? false
  return (
    <Pressable
      role="button"
      aria-label={isAdded ? `${name}, already added` : `Add to ${name}`}
      aria-disabled={isAdded}
      disabled={isAdded || attach.isPending}
      onPress={() => attach.mutate(engagementKey, { onSuccess: onAttached })}
    >
      <HStack paddingY="md">
        <Icon name="users" color="textSecondary" />
        <VStack flex={1} gap="none">
          <Text variant="bodyMedium" numberOfLines={1}>
            {name}
          </Text>
          <Text variant="caption" color="textSecondary">
            {counted(Number(member_count), 'member')}
          </Text>
        </VStack>
        {isAdded ? (
          <Badge label="Added" />
        ) : (
          <Icon name="plus" color={attach.isPending ? 'textTertiary' : 'text'} />
        )}
      </HStack>
    </Pressable>
  )
}
