/*
 * Lists the groups that the player leads and attaches the contest to the one that is pressed. The
 * groups are loaded once for the sheet, but each row asks for itself whether its group already has
 * the contest, so the number of rendered rows decides the number of requests. A successful attach
 * closes the sheet.
 */
import type { Id, SocialGroup } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import {
  isLeader,
  useAttachEngagement,
  useGroupEngagements,
  useMyGroups,
} from '@quorvex/features/social'
import { navigateFromOverlay } from '@quorvex/frame'
import {
  Badge,
  Divider,
  EmptyState,
  HStack,
  Icon,
  LongList,
  Sheet,
  Skeleton,
  spacing,
  Text,
  typography,
  VStack,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { useState } from 'react'
import { Pressable, View } from 'react-native'

type AddToGroupSheetProps = { engagementKey: string; visible: boolean; onClose: () => void }

export function AddToGroupSheet({ engagementKey, visible, onClose }: AddToGroupSheetProps) {
  // The sheet's own scrolling is off because the list inside scrolls. The flexShrink here and on
  // the list's container lets the list become shorter than its rows when the sheet has no room for
  // them.
  return (
    <Sheet visible={visible} onClose={onClose} title="Add to a group" scrollable={false}>
      <VStack gap="md" style={{ flexShrink: 1, paddingTop: spacing.sm }}>
        <Text variant="caption" color="textSecondary" style={{ paddingHorizontal: spacing.lg }}>
          The group sees this contest on its page, and its result joins the group's standings once
          it settles.
        </Text>
        <Groups engagementKey={engagementKey} onClose={onClose} />
      </VStack>
    </Sheet>
  )
}

type GroupsProps = Omit<AddToGroupSheetProps, 'visible'>

/**
 * Mirrors the layout of GroupRow: padding above and below, one line of name and one of caption. It
 * must change together with the row, since the list's height and draw distance are computed from
 * it.
 */
const ROW_HEIGHT = 2 * spacing.md + typography.bodyMedium.lineHeight + typography.caption.lineHeight

function Groups({ engagementKey, onClose }: GroupsProps) {
  const groups = useMyGroups()
  // True only when the first load failed, so a failed refetch keeps the groups already on screen.
  // After this check and the next one, the data is certain to be there.
  if (groups.isLoadingError) {
    return <EmptyState title="Couldn't load your groups" onRetry={groups.refetch} />
  }
  if (groups.isPending) {
    return (
      <View style={{ padding: spacing.lg }}>
        <Skeleton.List count={2} height={44} />
      </View>
    )
  }
  const ledGroups = groups.data.filter(({ role }) => isLeader(role))
  // Covers two cases that the title tells apart: a player in no group at all, and a member of
  // groups who leads none of them.
  if (ledGroups.length === 0) {
    return (
      <EmptyState
        icon="users"
        title={
          groups.data.length === 0
            ? 'You are not in any groups'
            : 'Only a group’s admins can add a contest'
        }
        description="Make a group for your party or group chat, and the contests you run for it keep a shared record."
        actionLabel="Go to groups"
        onAction={() => navigateFromOverlay(onClose, () => router.push('/groups'))}
      />
    )
  }
  // The 1 added to each row allows for the divider, and spacing.lg matches the list's bottom
  // padding. A short list is thus only as tall as its rows.
  return (
    // Limits the height, so that the list renders only visible rows: each row fetches whether its group has
    // the contest.
    <View style={{ height: ledGroups.length * (ROW_HEIGHT + 1) + spacing.lg, flexShrink: 1 }}>
      <LongList
        data={ledGroups}
        keyExtractor={({ group_id }) => String(group_id)}
        renderItem={({ item }) => (
          <GroupRow group={item} engagementKey={engagementKey} onAttached={onClose} />
        )}
        ItemSeparatorComponent={Divider}
        drawDistance={ROW_HEIGHT}
        contentContainerStyle={{ paddingHorizontal: spacing.lg, paddingBottom: spacing.lg }}
      />
    </View>
  )
}

type GroupRowProps = { group: SocialGroup; engagementKey: string; onAttached: () => void }

function GroupRow({ group, engagementKey, onAttached }: GroupRowProps) {
  const { group_id, name, member_count = 0 } = group
  const isAdded = useIsAdded(group_id, engagementKey)
  // Each row has its own mutation, so a pending attach disables the pressed row and leaves the
  // others enabled.
  const attach = useAttachEngagement(group_id)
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
            {formatCount(member_count, 'member')}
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

/**
 * Stops refetching after the first fresh response: the sheet closes after one press, so updates don't matter.
 */
function useIsAdded(groupId: Id, engagementKey: string): boolean {
  const [isLoaded, setIsLoaded] = useState(false)
  const contests = useGroupEngagements(groupId, !isLoaded)
  // React allows a component to set its own state while rendering, and the isLoaded check keeps
  // this from looping. A stale cached answer is shown but does not count as loaded, so fetching
  // goes on until a fresh one arrives.
  if (!isLoaded && contests.isSuccess && !contests.isStale) setIsLoaded(true)
  // Without data this is false, so a row starts with the plus icon and changes to "Added" when the
  // answer says so.
  return contests.data?.some(row => row.engagement_key === engagementKey) ?? false
}
